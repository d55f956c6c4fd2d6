// Smoke over the water: a feast has begun.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_new id=otter name="นากสมอ" src=Prefabs/StoryTeller/Actors/anchor_otter]
[global_ui_hide]
[interrupt_action]
:[world_camera ids=eventPosition time=0.8]
[chara_show id=otter pos=right face=surprised]
#otter
ควัน! [w]ไม่สิ เดี๋ยว [r]ควันที่มีกลิ่น<color=#c23a1c>ฟักทองย่าง</color>![p]
[chara_show id=captain pos=left face=happy]
#captain
<color=#c23a1c>งานเลี้ยงที่เตาอิฐ</color>เริ่มแล้ว[p]
ตั้งแต่เนินถ่านไฟไป สำรวจที่ไหนก็เจอฟักทอง แต่<color=#c23a1c>สำรวจหาเหรียญ</color>มีเยอะที่สุด ใครเจอก็มีที่นั่งที่โต๊ะ[p]
[world_camera_to_default][global_ui_show]
