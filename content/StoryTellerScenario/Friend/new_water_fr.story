// Of a friend who has reached another water.
[chara_new id=captain name="${ShipName}"]
#captain
J'ai poussé jusque là-bas, ${UserName} : <color=#c23a1c>${AreaName}</color>. [w]L'eau y a une autre couleur, et aucun poisson ne me connaissait.[p]
