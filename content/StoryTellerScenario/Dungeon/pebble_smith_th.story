// Hammering is heard on the open sea.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[global_ui_hide]
:[world_camera ids=dungeon time=0.8]
[chara_show id=captain pos=left]
#captain
ฟังสิ! [w]มีคนตีเหล็กอยู่<color=#c23a1c>ตรงนั้น</color> [r]ตีสามที แล้วพัก ตีสามที แล้วพัก[p]
[chara_mod id=captain face=happy]
ต้องเป็นช่างตีเหล็กแน่ๆ เคาะตอบกันเถอะ![p]
[world_camera_to_default][global_ui_show]
