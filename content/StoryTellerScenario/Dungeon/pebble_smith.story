// 海の真ん中で、槌の音がする。
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[global_ui_hide]
:[world_camera ids=dungeon time=0.8]
[chara_show id=captain pos=left]
#captain
聞こえますか？[w]<color=#c23a1c>あのなか</color>で、だれかが槌をふるっています。[r]三つ打って、ひと休み。三つ打って、ひと休み。[p]
[chara_mod id=captain face=happy]
きっと鍛冶屋さんです。[r]こちらからも、三つたたいてみましょう！[p]
[world_camera_to_default][global_ui_show]
