// He comes aboard with his hammer.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_new id=smith name="ช่างตีกรวด"]
[global_ui_hide]
#smith
เคาะสามที! [w]ไม่เคยมีใครเคาะสามทีเลย[p]
[chara_show id=captain pos=left face=happy]
#captain
เขาเก็บของเสร็จแล้ว ${UserName} [w]แล้วก็ยืนยันว่าเราต้องเอา<color=#c23a1c>อะไรสักอย่าง</color>ติดมือไปด้วย[p]
[global_ui_show]
