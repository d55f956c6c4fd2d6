// Of a friend whose companion has reached the highest rank.
[chara_new id=captain name="${ShipName}"]
#captain
${UserName}，你聽我說！[w][r]我的<color=#c23a1c>${CharacterName}</color>升到最高階級了。[p]
