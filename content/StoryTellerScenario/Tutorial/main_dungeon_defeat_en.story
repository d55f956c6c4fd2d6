// The first defeat: the window behind leads to the training.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
A lost fight is part of the voyage. [w]The sea will still be there tomorrow.[p]
Let us train the crew before we try again.[p]
