// Of a friend who has cleared what the player had shown him.
[chara_new id=captain name="${ShipName}"]
#captain
I have been to <color=#c23a1c>the place that you showed me</color>, ${UserName}! [w]Your footprints were still there.[p]
