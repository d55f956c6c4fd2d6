// How a cloud is opened.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Une expédition sous un nuage l'ouvre. [r]Touche celui de là-bas ![p]
