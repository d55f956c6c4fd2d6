// Of a friend who has reached another water.
[chara_new id=captain name="${ShipName}"]
#captain
<color=#c23a1c>${AreaName}</color>まで行ってきたぞ、${UserName}。[w]海の色がちがって、魚まで知らん顔をしていた。[p]
