// How a cloud is opened.
[chara_new id=captain name="Bell Captain"]
#captain
A survey below a cloud opens it. [r]Tap the one over there![p]
