// A clue has become a place.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
Remember that clue? [w]It led somewhere![p]
Look, a new place on the chart. [r]Tap it.[p]
