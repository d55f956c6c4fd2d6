// After the first shell.
[chara_new id=captain name="搖鐘船長"]
#captain
歡迎上船！[w]你的船員又多了一位。[p]
每次潮水都會帶來貝殼。[r]明天再來看看吧。[p]
