// Another captain shows a place.
[chara_new id=captain name="${ShipName}"]
#captain
I have found a place that is on no chart: [w]<color=#c23a1c>${DungeonName}</color>. [r]Come along![p]
