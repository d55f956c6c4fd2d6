// How a cloud is opened.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Pour ouvrir un nuage, explore ce qu'il cache. [r]Touche celui de là-bas ![p]
