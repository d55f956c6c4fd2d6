// The first survey below a cloud.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
ที่นี่อยู่<color=#c23a1c>ใต้เมฆ</color> [w]ยังไม่มีแผนที่ไหนวาดไว้[p]
สำรวจเสร็จแล้วเมฆจะเปิด [r]ครั้งนี้ไม่ใช้พลังงานเลย![p]
