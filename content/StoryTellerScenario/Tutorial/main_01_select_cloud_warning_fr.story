// The player taps a cloud that the lesson is not about.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Pas ce nuage. [r]Ouvrons d'abord celui que montre la main.[p]
