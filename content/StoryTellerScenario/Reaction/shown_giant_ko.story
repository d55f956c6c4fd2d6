// Another captain has found a giant.
[chara_new id=captain name="${ShipName}"]
#captain
큰일이야, <color=#c23a1c>${DungeonName}</color>! [w]혼자서는 아무도 못 이겨. [r]손 좀 빌려줘![p]
