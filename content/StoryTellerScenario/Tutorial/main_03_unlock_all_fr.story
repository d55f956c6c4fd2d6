// From now on everything is open.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
C'est moi qui cachais les boutons ! Je m'écarte : maintenant, tu peux <color=#c23a1c>entraîner</color> l'équipage et passer à la <color=#c23a1c>boutique</color>. [w]Chaque île en ouvre davantage.[p]
La carte est à toi, ${UserName}. [r]Où allons-nous ?[p]
