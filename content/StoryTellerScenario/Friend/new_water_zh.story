// Of a friend who has reached another water.
[chara_new id=captain name="${ShipName}"]
#captain
${UserName}，我一直走到了<color=#c23a1c>${AreaName}</color>。[w]那裡的水是另一種顏色，也沒有一條魚認識我。[p]
