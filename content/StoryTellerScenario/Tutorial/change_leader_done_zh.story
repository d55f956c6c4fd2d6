// The new leader has brought a board.
[chara_new id=captain name="搖鐘船長"]
#captain
每位隊長都會帶來一座島！[p]
那裡也放得下<color=#c23a1c>擺飾</color>。[w]擺飾會讓整個隊伍變強。[p]
