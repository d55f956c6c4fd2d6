// Another captain shows a place.
[chara_new id=captain name="${ShipName}"]
#captain
海図にない場所を見つけたぞ。[w][r]「<color=#c23a1c>${DungeonName}</color>」だ。[r]いっしょに行こう！[p]
