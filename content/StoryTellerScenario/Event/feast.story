// 海に煙。お祭りのはじまり。
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_new id=otter name=イカリラッコ src=Prefabs/StoryTeller/Actors/anchor_otter]
[global_ui_hide]
[interrupt_action]
:[world_camera ids=eventPosition time=0.8]
[chara_show id=otter pos=right face=surprised]
#otter
煙だ！[w]いや、待って。[r]<color=#c23a1c>焼きかぼちゃ</color>のにおいがする煙だ！[p]
[chara_show id=captain pos=left face=happy]
#captain
<color=#c23a1c>かまどの収穫祭</color>がはじまりました。[p]
かぼちゃは、焼けあとの丘から先のどの調査でも見つかります。いちばん多いのは<color=#c23a1c>コインの調査</color>です。見つければ、だれでも席につけますよ。[p]
[world_camera_to_default][global_ui_show]
