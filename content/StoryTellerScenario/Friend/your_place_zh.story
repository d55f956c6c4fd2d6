// Of a friend who has cleared what the player had shown him.
[chara_new id=captain name="${ShipName}"]
#captain
${UserName}，我去了<color=#c23a1c>你告訴我的地方</color>！[w][r]你的腳印還在呢。[p]
