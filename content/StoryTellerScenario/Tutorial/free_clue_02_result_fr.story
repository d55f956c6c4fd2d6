// The second choice of clues.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Plus d'indices que la dernière fois. [w]Plus un indice a de marques, <color=#c23a1c>mieux</color> c'est, là où il mène.[p]
Et si on prenait celui du milieu ?[p]
