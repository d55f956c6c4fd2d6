// Somebody comes to the training ground for the first time.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
This is the <color=#c23a1c>training ground</color>.[p]
Your friends grow on every journey, but here it goes much faster.[p]
A straw knight has come to help. Let's begin with "Levels"![p]
