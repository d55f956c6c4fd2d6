// There is no cloud near the quest that the player has tapped.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Il n'y a pas de nuage près de cet endroit. [r]Cherchons-en un au bord de la carte.[p]
