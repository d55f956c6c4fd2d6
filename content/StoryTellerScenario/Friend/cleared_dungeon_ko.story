// Of a friend who has surveyed an island.
[chara_new id=captain name="${ShipName}"]
#captain
어이, ${UserName}! [w][r]방금 <color=#c23a1c>${DungeonName}</color> 구석구석을 다 걸었어.[p]
다음은 네 차례지? [r]장화 잊지 마![p]
