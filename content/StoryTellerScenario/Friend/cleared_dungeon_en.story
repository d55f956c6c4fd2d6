// Of a friend who has surveyed an island.
[chara_new id=captain name="${ShipName}"]
#captain
Ahoy, ${UserName}! [w]I have just walked all over <color=#c23a1c>${DungeonName}</color>.[p]
Your turn next? [r]Do not forget your boots![p]
