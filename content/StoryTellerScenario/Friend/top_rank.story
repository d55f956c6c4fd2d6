// Of a friend whose companion has reached the highest rank.
[chara_new id=captain name="${ShipName}"]
#captain
聞いてくれ、${UserName}！[w]うちの<color=#c23a1c>${CharacterName}</color>が最高ランクになったんだ。[p]
