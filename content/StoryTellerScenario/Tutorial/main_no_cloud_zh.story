// There is no cloud near the quest that the player has tapped.
[chara_new id=captain name="搖鐘船長"]
#captain
那個地方附近沒有雲。[r]到海圖的邊緣找找吧。[p]
