// The second choice of clues.
[chara_new id=captain name="Bell Captain"]
#captain
More clues than last time. [w]The more marks one has, the <color=#c23a1c>better</color> what it leads to.[p]
How about this one in the middle?[p]
