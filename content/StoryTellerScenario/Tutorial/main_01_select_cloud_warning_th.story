// The player taps a cloud that the lesson is not about.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
ไม่ใช่เมฆก้อนนั้น [r]เปิดก้อนที่มือชี้อยู่ก่อนนะ[p]
