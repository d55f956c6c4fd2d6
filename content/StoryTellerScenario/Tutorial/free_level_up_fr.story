// How a level is won.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Choisis d'abord qui tu veux entraîner.[p]
Une main montrera la carte : glisse-la sur le <color=#c23a1c>grand cercle</color>, puis le chevalier de paille sur un petit. [r]Les autres attendent un peu.[p]
