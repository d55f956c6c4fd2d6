// Every Sunday.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[global_ui_hide]
[chara_show id=captain pos=left face=happy]
#captain
It is <color=#c23a1c>market day</color> in Lantern Cove, ${UserName}. [w]The whole harbour smells of oranges.[p]
[global_ui_show]
