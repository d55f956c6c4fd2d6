// Of a friend who has fought the giant.
[chara_new id=captain name="${ShipName}"]
#captain
Je reviens de chez le <color=#c23a1c>géant</color>. [w]Ça ne m'a coûté qu'une demi-barbe.[p]
Le reste, c'est l'affaire de ton équipage ![p]
