// The first words on the sea.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[bg_new id=place src=Art/bg_harbour]
:[bg_show id=place duration=0.5]:[chara_show id=captain duration=0.3]
#captain
Ohé, ${UserName} ! [w]Voici l'Anse aux Lanternes, du moins ce qu'on en a dessiné.[p]
[chara_mod id=captain face=happy][chara_anim id=captain name=nod]
Tout le reste est sous les nuages. [r]Des îles attendent dessous, et des amis que nous ne connaissons pas encore.[p]
// The chart lies there again.
[chara_hide id=captain]:[bg_hide duration=0.5]
Regarde, <color=#c23a1c>trois</color> qui aimeraient naviguer avec nous ! [w]Lequel rattrapons-nous ? Touches-en un.[p]
