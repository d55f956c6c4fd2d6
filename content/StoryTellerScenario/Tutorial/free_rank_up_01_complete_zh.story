// The first rank is won.
[chara_new id=captain name="搖鐘船長"]
#captain
階級升高，最高等級也會跟著提升。[p]
找到更多同種的夥伴再來吧。[p]
