// Hammering is heard on the open sea.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[global_ui_hide]
:[world_camera ids=dungeon time=0.8]
[chara_show id=captain pos=left]
#captain
들어 봐! [w]<color=#c23a1c>저쪽에서</color> 누가 망치질을 해. [r]세 번 치고 쉬고, 세 번 치고 쉬고.[p]
[chara_mod id=captain face=happy]
대장장이가 틀림없어. 우리도 두드려서 답하자![p]
[world_camera_to_default][global_ui_show]
