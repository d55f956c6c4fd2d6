// Of a friend who has finished an ornament.
[chara_new id=captain name="${ShipName}"]
#captain
${UserName}，你看！[w][r]我的<color=#c23a1c>${OrnamentName}</color>已經亮到不能再亮了。[p]
仔細看，就會看到明天的天氣。[p]
