// Hammering is heard on the open sea.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[global_ui_hide]
:[world_camera ids=dungeon time=0.8]
[chara_show id=captain pos=left]
#captain
你聽！[w]<color=#c23a1c>那邊</color>有人在敲東西。[r]敲三下，停一停。敲三下，停一停。[p]
[chara_mod id=captain face=happy]
那一定是鐵匠。我們也敲回去吧！[p]
[world_camera_to_default][global_ui_show]
