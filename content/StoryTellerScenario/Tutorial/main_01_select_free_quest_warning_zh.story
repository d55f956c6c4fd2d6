// The player taps the open sea, or the captain, too early.
[chara_new id=captain name="搖鐘船長"]
#captain
那個等一下再說。[r]先點一下那<color=#c23a1c>三位</color>當中的一位吧！[p]
