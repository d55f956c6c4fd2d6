// Of a friend whose companion has reached the highest rank.
[chara_new id=captain name="${ShipName}"]
#captain
들어 봐, ${UserName}! [w][r]우리 <color=#c23a1c>${CharacterName}</color>, 최고 랭크가 됐어.[p]
