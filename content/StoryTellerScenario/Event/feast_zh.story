// Smoke over the water: a feast has begun.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_new id=otter name="船錨水獺" src=Prefabs/StoryTeller/Actors/anchor_otter]
[global_ui_hide]
[interrupt_action]
:[world_camera ids=eventPosition time=0.8]
[chara_show id=otter pos=right face=surprised]
#otter
是煙！[w]不，等等。[r]是聞起來像<color=#c23a1c>烤南瓜</color>的煙！[p]
[chara_show id=captain pos=left face=happy]
#captain
<color=#c23a1c>窯邊的豐收祭</color>開始了。[p]
從餘燼丘開始，每次調查都找得到南瓜，<color=#c23a1c>金幣調查</color>裡最多。找到的人，桌邊就有他的位子。[p]
[world_camera_to_default][global_ui_show]
