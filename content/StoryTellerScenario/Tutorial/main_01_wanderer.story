// Somebody waits on the first sea, and was tapped.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
:[chara_show id=captain duration=0.3]
#captain
${UserName}、あそこ！[w]<color=#c23a1c>${EnemyName}</color>は、海図にない場所を知っていそうです。[p]
[chara_mod id=captain face=happy][chara_anim id=captain name=nod]
ついて行けば、友だちになれるかもしれません。[p]
[chara_hide id=captain]
