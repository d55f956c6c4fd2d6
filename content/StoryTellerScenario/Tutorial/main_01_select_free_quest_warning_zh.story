// The player looks for work on the open sea too early.
[chara_new id=captain name="搖鐘船長"]
#captain
大海以後再搜尋。[r]先點一下那<color=#c23a1c>三位</color>的其中一位吧！[p]
