// Somebody comes to the training ground for the first time.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
นี่คือ<color=#c23a1c>ลานฝึก</color>[p]
เพื่อนๆ เก่งขึ้นทุกครั้งที่ออกเดินทาง แต่ที่นี่เร็วกว่ามาก[p]
อัศวินฟางมาช่วยแล้ว เริ่มจาก "เลเวล" กัน![p]
