// Of a friend who has finished an ornament.
[chara_new id=captain name="${ShipName}"]
#captain
見てくれ、${UserName}！[w]<color=#c23a1c>${OrnamentName}</color>を、これ以上ないくらいみがいたんだ。[p]
のぞきこむと、あしたの天気まで映るぞ。[p]
