// Of a friend who has cleared what the player had shown him.
[chara_new id=captain name="${ShipName}"]
#captain
${UserName}, <color=#c23a1c>네가 알려 준 곳</color>에 갔다 왔어! [w][r]네 발자국이 아직 있더라.[p]
