// The first level is won.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
잘했어! 누가 알았겠어?[p]
섬에는 짚이 늘 있어. 언제든 다시 와.[p]
