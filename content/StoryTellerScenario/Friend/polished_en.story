// Of a friend who has finished an ornament.
[chara_new id=captain name="${ShipName}"]
#captain
Look, ${UserName}! [w]My <color=#c23a1c>${OrnamentName}</color> can't be polished any further.[p]
If you look closely, you see tomorrow's weather in it.[p]
