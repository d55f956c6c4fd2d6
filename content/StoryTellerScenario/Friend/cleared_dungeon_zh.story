// Of a friend who has surveyed an island.
[chara_new id=captain name="${ShipName}"]
#captain
嘿，${UserName}！[w]我剛把<color=#c23a1c>${DungeonName}</color>走了一遍。[p]
下一個換你嗎？[r]別忘了靴子！[p]
