// Before the first shell.
[chara_new id=captain name="搖鐘船長"]
#captain
退潮的時候，大海會留下大大的貝殼。[w]把耳朵貼上去聽聽看。[p]
裡面有人在等！[r]打開吧。[p]
