// A friend brings something.
[chara_new id=captain name="${ShipName}"]
#captain
กำลังตามหาอยู่พอดี ${UserName}! [w]มี<color=#c23a1c>ตั๋วแบ่งปัน</color>ติดแหมา ต้องเป็นของเธอแน่ๆ[p]
