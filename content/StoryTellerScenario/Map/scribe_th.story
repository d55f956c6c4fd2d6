// He writes the weather off Kiln Strand.
[chara_new id=person name="นักจดหมึก" src=Prefabs/StoryTeller/Actors/ink_scribe]
[global_ui_hide]
[chara_show id=person pos=left]
#person
จุ๊ๆ [w]ฉันกำลังเขียน<color=#c23a1c>อากาศของพรุ่งนี้</color>อยู่[p]
"แดดออก มีฟักทองเป็นหย่อมๆ" ... [w]สัปดาห์งานเลี้ยงทีไรก็ออกมาแบบนี้ทุกที[p]
[select_option text="ลองใส่ฝนดูสิ" label=rain][select_option text="ปล่อยไว้แบบนี้แหละ" label=sun][select_show]
*rain
[chara_mod id=person face=surprised]
ไม่มีทาง! [w]ฉัน<color=#c23a1c>เพิ่งทำไปอาทิตย์ก่อน</color> ถุงเท้ายังเปียกอยู่เลย[p]
[jump label=end]
*sun
[chara_mod id=person face=happy]
เป็นนักอ่านที่ดีจริงๆ! [w]ฉันจะเติมลมให้ใบเรือเธออีกนิด[p]
*end
[global_ui_show]
