// The player taps an island too early.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Cette île peut attendre un peu. [r]Rattrapons d'abord l'un des <color=#c23a1c>trois</color> ![p]
