// Of a friend whose companion has reached the highest rank.
[chara_new id=captain name="船長"]
#captain
聞いてくれ、${UserName}！ [w]うちの<color=#c23a1c>${CharacterName}</color>が最高ランクになったんだ。[p]
