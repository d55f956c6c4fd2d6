// Another captain shows a place.
[chara_new id=captain name="${ShipName}"]
#captain
어느 해도에도 없는 곳을 찾았어. [w]<color=#c23a1c>${DungeonName}</color>! [r]같이 가자![p]
