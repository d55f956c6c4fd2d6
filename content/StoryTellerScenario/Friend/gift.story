// A friend brings something.
[chara_new id=captain name="${ShipName}"]
#captain
${UserName}、いいところで会った！[w]網に<color=#c23a1c>シェアチケット</color>がかかってね。受け取ってくれ。[p]
