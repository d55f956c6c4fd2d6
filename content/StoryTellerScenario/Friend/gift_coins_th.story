// A friend brings coins.
[chara_new id=captain name="${ShipName}"]
#captain
ไง ${UserName}! [w]ของเที่ยวก่อนเหม็นขนาดนั้นยังขายได้ราคาเลย เอ้า นี่<color=#c23a1c>ส่วนแบ่งของเธอ</color>[p]
