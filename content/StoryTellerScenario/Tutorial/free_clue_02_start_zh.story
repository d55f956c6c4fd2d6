// A clue has become a place.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
還記得那條線索嗎？[w]它真的通往某個地方！[p]
你看，海圖上有新的地點。[r]點一下吧。[p]
