// Of a friend who has cleared what the player had shown him.
[chara_new id=captain name="${ShipName}"]
#captain
J'ai visité l'<color=#c23a1c>endroit que tu m'as montré</color>, ${UserName} ! [w]Tes traces y étaient encore.[p]
