// A friend brings something.
[chara_new id=captain name="${ShipName}"]
#captain
${UserName}，我正在找你呢！[w]我的網子裡有<color=#c23a1c>分享券</color>，一定是你的。[p]
