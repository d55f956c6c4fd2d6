// Before the next island: one cloud is worth a look.
[chara_new id=captain name="กัปตันระฆัง"]
:[world_camera ids=tutorial_cloud time=0.8]
#captain
<color=#c23a1c>เมฆ</color>ก้อนนั้นซ่อนอะไรบางอย่างไว้ [w]เป่ามันออกได้ แต่ต้องเป่าจากข้างล่าง[p]
[world_camera_to_default]
