// A friend brings something.
[chara_new id=captain name="${ShipName}"]
#captain
กำลังตามหาอยู่พอดี ${UserName}! [w]มีของติดแหมา ต้องเป็น<color=#c23a1c>ของเธอ</color>แน่ๆ[p]
