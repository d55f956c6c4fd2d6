// A friend brings something.
[chara_new id=captain name="${ShipName}"]
#captain
${UserName}，我正在找你呢！[w]我的網子裡有樣東西，一定是<color=#c23a1c>你的</color>。[p]
