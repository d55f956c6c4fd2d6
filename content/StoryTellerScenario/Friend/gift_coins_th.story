// A friend brings coins.
[chara_new id=captain name="${ShipName}"]
#captain
เฮ้ ${UserName}! [w]ของเที่ยวก่อนขายได้ราคาดีกว่ากลิ่นของมันเสียอีก นี่<color=#c23a1c>ส่วนแบ่งของเธอ</color>[p]
