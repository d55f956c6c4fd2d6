// Another captain has found a giant.
[chara_new id=captain name="${ShipName}"]
#captain
不得了，<color=#c23a1c>${DungeonName}</color>出現了！[w][r]一個人可打不過牠。[r]來幫個忙吧！[p]
