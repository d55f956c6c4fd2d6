// Of a friend who has won a duel.
[chara_new id=captain name="${ShipName}"]
#captain
${UserName}，我贏了一場<color=#c23a1c>決鬥</color>！[w][r]連對方船長的海鷗都鼓掌了。[p]
輪到你的時候，我會坐在第一排。[p]
