// The first level is won.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
做得好！真是讓人刮目相看。[p]
島上永遠有稻草。隨時都可以再來。[p]
