// The first island is done.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[bg_new id=place src=Art/bg_deck]
:[bg_show id=place duration=0.5]:[chara_show id=captain duration=0.3]
[chara_mod id=captain face=happy][chara_anim id=captain name=jump]
#captain
해냈어! [w]온 포구가 네 이야기로 떠들썩해, ${UserName}.[p]
[chara_mod id=captain face=normal]
배에 뭐가 있는지 보여 줄게.[p]
[message_hide][chara_hide id=captain]:[bg_hide duration=0.5]
