// The player looks for work on the open sea too early.
[chara_new id=captain name="搖鐘船長"]
#captain
以後多的是時間搜尋大海。[r]${UserName}，一件一件來！[p]
