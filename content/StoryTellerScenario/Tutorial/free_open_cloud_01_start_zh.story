// The way to the island is covered.
[chara_new id=captain name="搖鐘船長"]
#captain
有朵<color=#c23a1c>雲</color>擋住了我們的路。[w]我們可以把它吹走，不過只能從底下吹。[p]
