// Another captain has found a giant.
[chara_new id=captain name="${ShipName}"]
#captain
<color=#c23a1c>${DungeonName}</color>, just over there! [w]Nobody beats it alone. [r]Lend me a hand![p]
