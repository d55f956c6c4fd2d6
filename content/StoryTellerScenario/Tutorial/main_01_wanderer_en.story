// Somebody waits on the first sea, and was tapped.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
:[chara_show id=captain duration=0.3]
#captain
Look there, ${UserName}! [w]<color=#c23a1c>${EnemyName}</color> knows a place that is on no chart.[p]
[chara_mod id=captain face=happy][chara_anim id=captain name=nod]
If we follow, we may make a friend.[p]
[chara_hide id=captain]
