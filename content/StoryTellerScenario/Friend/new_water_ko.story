// Of a friend who has reached another water.
[chara_new id=captain name="${ShipName}"]
#captain
${UserName}, 나 저기까지 갔다 왔어. <color=#c23a1c>${AreaName}</color> 말이야. [w]거기는 물빛이 다르고, 나를 아는 물고기가 하나도 없더라.[p]
