// Another captain shows a place.
[chara_new id=captain name="${ShipName}"]
#captain
ฉันเจอที่ที่ไม่มีในแผนที่ไหนเลย [w]<color=#c23a1c>${DungeonName}</color> [r]ไปด้วยกันสิ![p]
