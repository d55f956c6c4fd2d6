// Of a friend whose companion has reached the highest rank.
[chara_new id=captain name="${ShipName}"]
#captain
Listen, ${UserName}! [w]My <color=#c23a1c>${CharacterName}</color> has reached the highest rank.[p]
