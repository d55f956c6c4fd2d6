// Of a friend who has reached another water.
[chara_new id=captain name="${ShipName}"]
#captain
ฉันไปไกลถึง<color=#c23a1c>${AreaName}</color>มาแล้วนะ ${UserName} [w]น้ำที่นั่นสีไม่เหมือนกัน แล้วก็ไม่มีปลาตัวไหนรู้จักฉันเลย[p]
