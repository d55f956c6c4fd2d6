// The first level is won.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
Bien joué ! Qui l'aurait cru ?[p]
Il y a toujours de la paille sur les îles. Reviens quand tu veux.[p]
