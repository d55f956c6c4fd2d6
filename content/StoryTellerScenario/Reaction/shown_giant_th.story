// Another captain has found a giant.
[chara_new id=captain name="${ShipName}"]
#captain
<color=#c23a1c>${DungeonName}</color> อยู่ตรงโน้นเอง! [w]ไม่มีใครชนะมันได้คนเดียวหรอก [r]มาช่วยกันหน่อย![p]
