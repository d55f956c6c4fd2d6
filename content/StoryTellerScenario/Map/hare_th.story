// He waits below the Veil Peaks for the snow to melt.
[chara_new id=person name="กระต่ายมอส" src=Prefabs/StoryTeller/Actors/moss_hare]
[global_ui_hide]
[chara_show id=person pos=left]
#person
[chara_mod id=person face=surprised]
บ-บรื๋อ ... [w]เห็น<color=#c23a1c>ฤดูใบไม้ผลิ</color>ไหม [r]เรานัดเจอกันที่นี่[p]
[select_option text="กำลังมา" label=soon][select_option text="เอาผ้าพันคอฉันไปสิ" label=scarf][select_show]
*soon
[chara_mod id=person face=happy]
ปีก่อนเขาก็บอกแบบนี้! [w]เอาเถอะ รออีกหน่อยก็ได้[p]
[jump label=end]
*scarf
[chara_mod id=person face=happy]
โอ้! [w]งั้นบอกความลับให้ข้อหนึ่ง [r]<color=#c23a1c>ผู้พิทักษ์ใหญ่</color>ทิ้งสมบัติไว้เป็นบางครั้ง[p]
*end
[global_ui_show]
