// The first look into the picture book.
[chara_new id=scribe name="Ink Scribe" src=Prefabs/StoryTeller/Actors/ink_scribe]
[chara_show id=scribe pos=right]
#scribe
Welcome to my picture book. [w]Everybody you have met is in it.[p]
Each sea has scenes to fill. [r]Come, look at one.[p]
