// A friend brings medals.
[chara_new id=captain name="${ShipName}"]
#captain
ฉันเพิ่งเก็บห้องบนเรือ ${UserName} [w]ใต้เตียงมี<color=#c23a1c>เหรียญตรา</color>ด้วย! เธอคงได้ใช้มากกว่าฉัน[p]
