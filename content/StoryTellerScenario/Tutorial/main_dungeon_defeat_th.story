// The first defeat: the window behind leads to the training.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
แพ้บ้างก็เป็นส่วนหนึ่งของการเดินทาง [w]พรุ่งนี้ทะเลก็ยังอยู่[p]
ฝึกลูกเรือก่อนแล้วค่อยลองใหม่[p]
