// The player looks for work on the open sea too early.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
La haute mer attendra. [r]Touche d'abord l'un des <color=#c23a1c>trois</color> ![p]
