// Of a friend who has won a duel.
[chara_new id=captain name="${ShipName}"]
#captain
J'ai gagné un <color=#c23a1c>duel</color>, ${UserName} ! [w]Même la mouette de l'autre capitaine a applaudi.[p]
Quand ce sera ton tour, je serai au premier rang.[p]
