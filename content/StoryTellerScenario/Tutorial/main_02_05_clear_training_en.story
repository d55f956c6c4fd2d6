// The first level is won.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
Well done! Who would have thought it?[p]
There is always more straw on the islands. Come back whenever you like.[p]
