// Of a friend who has met somebody new.
[chara_new id=captain name="${ShipName}"]
#captain
<color=#c23a1c>${CharacterName}</color>上船了。[w][r]而且已經睡在最好的吊床上。[p]
我的書又多了一頁。[p]
