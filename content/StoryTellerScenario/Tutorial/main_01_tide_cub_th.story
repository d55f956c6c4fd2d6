// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="กัปตันระฆัง"]
[chara_new id=other name="ลูกหมีน้ำขึ้น"]
#other
คลื่นหนึ่งลูก คลื่นสองลูก... [w]ไม่สิ ลูกนั้นมีแล้ว![p]
#captain
มันสะสมคลื่นน่ะ ${UserName} [w]ใครตามมันทันก็ได้<color=#c23a1c>เพื่อน</color>ไปตลอดชีวิต[p]
