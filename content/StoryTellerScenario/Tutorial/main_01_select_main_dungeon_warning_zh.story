// The player taps an island too early.
[chara_new id=captain name="搖鐘船長"]
#captain
那座島可以再等等。[r]先追上那<color=#c23a1c>三位</color>當中的一位吧！[p]
