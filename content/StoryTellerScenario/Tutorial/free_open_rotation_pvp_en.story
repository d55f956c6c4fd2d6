// Duels have opened.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
Other captains have heard of you, ${UserName}. [w]They ask for a <color=#c23a1c>duel</color>.[p]
A friendly one, they say. [r]The button is on your left, whenever you like.[p]
