// The shells have opened.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
The tide has left <color=#c23a1c>shells</color> on the beach! [w]Somebody is humming in one of them.[p]
Come, let us see who it is.[p]
