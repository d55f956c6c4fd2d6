// He mends nets between the first two islands.
[chara_new id=person name="นากสมอ" src=Prefabs/StoryTeller/Actors/anchor_otter]
[global_ui_hide]
[chara_show id=person pos=left]
#person
ไง ${UserName} [w]ฉันกำลังซ่อมแหอยู่ [r]ไม่ได้ไว้จับปลานะ ไว้จับ<color=#c23a1c>งีบกลางวัน</color>[p]
[select_option text="รู้อะไรที่มีประโยชน์บ้างไหม" label=advice][select_option text="หลับให้สบายนะ" label=sleep][select_show]
*advice
วางของแต่งแต่ละชิ้นบนช่อง<color=#c23a1c>สีเดียวกัน</color> [w]แล้วทุกคนจะตั้งใจมากขึ้น[p]
[jump label=end]
*sleep
[chara_mod id=person face=happy]
อ้า มีคนเข้าใจด้วย [w]ฉันแบ่งสมอให้ครึ่งหนึ่งเลย[p]
*end
[global_ui_show]
