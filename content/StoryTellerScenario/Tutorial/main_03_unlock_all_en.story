// From now on everything is open.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
I have been standing before the buttons! When I step aside, you can <color=#c23a1c>train</color> the crew there and visit the <color=#c23a1c>shop</color>. [w]More opens with each island.[p]
The chart is yours, ${UserName}. [r]Where shall we sail?[p]
