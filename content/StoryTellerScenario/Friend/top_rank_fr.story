// Of a friend whose companion has reached the highest rank.
[chara_new id=captain name="${ShipName}"]
#captain
Écoute ça, ${UserName} ! [w]<color=#c23a1c>${CharacterName}</color> a atteint le plus haut rang.[p]
