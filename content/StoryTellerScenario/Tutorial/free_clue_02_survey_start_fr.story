// Another survey that leads to a clue.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Cette fois, l'indice sera meilleur. [w]C'est mon nez qui le dit.[p]
Ça ne prend pas d'énergie. [r]Partons ![p]
