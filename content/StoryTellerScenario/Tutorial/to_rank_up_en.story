// Before an island that asks for more.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
Careful! [w]Whoever lives there is stronger than we are.[p]
Three new friends want to help. [r]With some <color=#c23a1c>training</color> we will manage.[p]
