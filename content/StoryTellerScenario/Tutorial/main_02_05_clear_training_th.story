// The first level is won.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
เก่งมาก! ใครจะไปคิด[p]
บนเกาะมีฟางอยู่เสมอ กลับมาเมื่อไรก็ได้[p]
