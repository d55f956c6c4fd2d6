// After the first complete scene.
[chara_new id=scribe name="Ink Scribe" src=Prefabs/StoryTeller/Actors/ink_scribe]
[chara_show id=scribe pos=right face=happy]
#scribe
A whole scene! [w]Your reward waits among the presents.[p]
Some are only shadows yet. [r]Look in again when you have found them.[p]
