// The first level is won.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
เยี่ยมเลย! เก่งขึ้นจนจำแทบไม่ได้[p]
บนเกาะมีฟางอยู่เสมอ กลับมาเมื่อไรก็ได้[p]
