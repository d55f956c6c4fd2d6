// The player looks for work on the open sea too early.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Nous aurons le temps de fouiller la haute mer. [r]Chaque chose en son temps, ${UserName} ![p]
