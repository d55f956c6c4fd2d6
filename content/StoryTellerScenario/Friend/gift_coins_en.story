// A friend brings coins.
[chara_new id=captain name="${ShipName}"]
#captain
Ahoy, ${UserName}! [w]My last cargo sold better than it smelled. Here is <color=#c23a1c>your share</color>.[p]
