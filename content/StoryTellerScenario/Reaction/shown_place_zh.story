// Another captain shows a place.
[chara_new id=captain name="${ShipName}"]
#captain
我找到一個海圖上沒有的地方：[w]<color=#c23a1c>${DungeonName}</color>。[r]一起來吧！[p]
