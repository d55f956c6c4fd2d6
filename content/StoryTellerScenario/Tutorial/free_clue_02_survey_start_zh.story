// Another survey that leads to a clue.
[chara_new id=captain name="搖鐘船長"]
#captain
這次會有更好的線索。[w]是我的鼻子說的。[p]
不用花體力。[r]出發吧！[p]
