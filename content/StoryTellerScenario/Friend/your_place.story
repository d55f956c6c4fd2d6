// Of a friend who has cleared what the player had shown him.
[chara_new id=captain name="${ShipName}"]
#captain
${UserName}が教えてくれた場所、<color=#c23a1c>行ってきたぞ</color>！[w]きみの足あとが、まだ残っていた。[p]
