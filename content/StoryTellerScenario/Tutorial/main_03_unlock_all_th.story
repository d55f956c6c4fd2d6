// From now on everything is open.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
ฉันยืนบังปุ่มอยู่นี่เอง! พอฉันหลบ เธอก็<color=#c23a1c>ฝึก</color>ลูกเรือและแวะ<color=#c23a1c>ร้านค้า</color>ตรงนั้นได้ [w]ไปทีละเกาะก็เปิดเพิ่มทีละอย่าง[p]
แผนที่เป็นของเธอแล้ว ${UserName} [r]จะล่องไปไหนดี[p]
