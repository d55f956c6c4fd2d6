// Of a friend who has surveyed an island.
[chara_new id=captain name="${ShipName}"]
#captain
Ohé, ${UserName} ! [w]Je viens de parcourir tout cet endroit : <color=#c23a1c>${DungeonName}</color>.[p]
À ton tour ? [r]N'oublie pas tes bottes ![p]
