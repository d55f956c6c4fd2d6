// The first clue.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
ดูสิ มีอะไรตกอยู่ที่พื้น [w]<color=#c23a1c>เบาะแส</color>![p]
ตามมันไป แล้วที่ต่อไปจะขึ้นบนแผนที่ [r]เลือกสักอันสิ[p]
