// A clue has become a place.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
Tu te souviens de cet indice ? [w]Il menait quelque part ![p]
Regarde, un nouvel endroit sur la carte. [r]Touche-le.[p]
