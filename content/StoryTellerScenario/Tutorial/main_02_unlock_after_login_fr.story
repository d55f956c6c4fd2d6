// The first island is done.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[bg_new id=place src=Art/bg_deck]
:[bg_show id=place duration=0.5]:[chara_show id=captain duration=0.3]
[chara_mod id=captain face=happy][chara_anim id=captain name=jump]
#captain
On a réussi ! [w]Toute l'anse parle de toi, ${UserName}.[p]
[chara_mod id=captain face=normal]
Laisse-moi te montrer ce qu'il y a à bord.[p]
[message_hide][chara_hide id=captain]:[bg_hide duration=0.5]
