// The player taps the open sea, or the captain, too early.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Chaque chose en son temps ! [r]Touche d'abord l'un des <color=#c23a1c>trois</color> ![p]
