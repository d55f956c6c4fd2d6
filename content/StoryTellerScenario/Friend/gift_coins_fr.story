// A friend brings coins.
[chara_new id=captain name="${ShipName}"]
#captain
Ohé, ${UserName} ! [w]Ma dernière cargaison s'est mieux vendue qu'elle ne sentait. Voici <color=#c23a1c>ta part</color>.[p]
