// Of a friend who has finished an ornament.
[chara_new id=captain name="${ShipName}"]
#captain
Regarde, ${UserName} ! [w]${OrnamentName} : <color=#c23a1c>impossible à polir davantage</color>.[p]
En regardant de près, on y voit le temps de demain.[p]
