// The first cloud has been opened.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
Blue sky! [w]And so much more of the chart.[p]
Every cloud hides something, ${UserName}. [r]Open as many as you like.[p]
