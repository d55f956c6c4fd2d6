// After the first shell.
[chara_new id=captain name="搖鐘船長"]
#captain
歡迎上船！[w]你又多了一位夥伴。[p]
每天有一個貝殼免費。[r]今天的會一直等你回來。[p]
