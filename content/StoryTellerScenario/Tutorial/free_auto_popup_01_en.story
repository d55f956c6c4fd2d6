// Something has appeared on the map by itself.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=surprised]
#captain
Well, ${UserName}! The chart is [w]<color=#c23a1c>itching</color>.[p]
Now and then a place nobody drew pops up on it. [r]Let us set sail before it thinks better of it![p]
