// Ornaments, and a second team.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
I found something for the deck in the hold. [w]It makes the whole team stronger.[p]
And there is room for another <color=#c23a1c>team</color>. [r]Let us fill it![p]
