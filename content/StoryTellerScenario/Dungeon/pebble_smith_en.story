// Hammering is heard on the open sea.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[global_ui_hide]
:[world_camera ids=dungeon time=0.8]
[chara_show id=captain pos=left]
#captain
Listen! [w]Somebody is hammering in <color=#c23a1c>there</color>. [r]Three strokes, and a rest. Three strokes, and a rest.[p]
[chara_mod id=captain face=happy]
That can only be a smith. Let us knock back![p]
[world_camera_to_default][global_ui_show]
