// A friend brings coins.
[chara_new id=captain name="${ShipName}"]
#captain
おーい、${UserName}！[w]このあいだの荷が高く売れてね。<color=#c23a1c>分け前</color>だ、とっておいてくれ。[p]
