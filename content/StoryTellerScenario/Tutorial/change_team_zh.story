// The panel with all teams is open for the first time.
[chara_new id=captain name="搖鐘船長"]
#captain
好船長不會只有一支<color=#c23a1c>隊伍</color>。[p]
還有一隊是空的。[w]讓新人上船吧。[p]
