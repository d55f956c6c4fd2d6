// Of a friend who has fought the giant.
[chara_new id=captain name="${ShipName}"]
#captain
我去找過<color=#c23a1c>巨獸</color>了。[w]只少了半邊鬍子。[p]
剩下的就交給你的隊伍了！[p]
