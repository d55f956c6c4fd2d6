// Of a friend who has cleared what the player had shown him.
[chara_new id=captain name="${ShipName}"]
#captain
ฉันไป<color=#c23a1c>ที่ที่เธอบอก</color>มาแล้ว ${UserName}! [w]รอยเท้าเธอยังอยู่เลย[p]
