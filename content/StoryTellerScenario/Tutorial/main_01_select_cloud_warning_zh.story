// The player taps a cloud that the lesson is not about.
[chara_new id=captain name="搖鐘船長"]
#captain
不是那朵雲。[r]先吹散手指著的那一朵吧。[p]
