// The first level is won.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
잘했어! 이렇게 잘할 줄이야.[p]
섬에는 짚이 늘 있어. 언제든 다시 와.[p]
