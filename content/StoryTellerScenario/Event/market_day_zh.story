// Every Sunday.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[global_ui_hide]
[chara_show id=captain pos=left face=happy]
#captain
${UserName}，今天是提燈灣的<color=#c23a1c>市集日</color>。[w]整個港口都是橘子的香味。[p]
[global_ui_show]
