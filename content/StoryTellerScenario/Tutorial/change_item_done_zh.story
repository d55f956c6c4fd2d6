// The first ornament stands.
[chara_new id=captain name="搖鐘船長"]
#captain
真適合他們！[p]
隊伍隨時都可以在這裡更換。[p]
