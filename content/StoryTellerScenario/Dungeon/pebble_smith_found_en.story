// He comes aboard with his hammer.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_new id=smith name="Pebble Smith"]
[global_ui_hide]
#smith
You knocked three times! [w]Nobody ever knocks three times.[p]
[chara_show id=captain pos=left face=happy]
#captain
He has packed already, ${UserName}. [w]And he insists that we take <color=#c23a1c>something</color> for the way.[p]
[global_ui_show]
