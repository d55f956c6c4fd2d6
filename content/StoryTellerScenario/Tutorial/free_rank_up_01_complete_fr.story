// The first rank is won.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Avec un nouveau rang, le plus haut niveau monte aussi.[p]
Reviens quand tu en auras trouvé d'autres de la même espèce.[p]
