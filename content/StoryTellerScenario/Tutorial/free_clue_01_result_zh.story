// The first clue.
[chara_new id=captain name="搖鐘船長"]
#captain
你看，地上好像留了東西。[w]是<color=#c23a1c>線索</color>！[p]
跟著線索走，海圖上就會出現下一個地點。[r]選一條吧。[p]
