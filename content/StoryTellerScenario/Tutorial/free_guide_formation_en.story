// Teams have opened.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
We are more than a handful now. [w]Time to say who goes ashore.[p]
Your <color=#c23a1c>team</color> stands on deck. [r]Let us go there, and drag up whoever came last![p]
