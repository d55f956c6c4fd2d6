// Every Sunday.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[global_ui_hide]
[chara_show id=captain pos=left face=happy]
#captain
오늘은 등불 포구의 <color=#c23a1c>장날</color>이야, ${UserName}. [w][r]온 항구에 귤 냄새가 나.[p]
[global_ui_show]
