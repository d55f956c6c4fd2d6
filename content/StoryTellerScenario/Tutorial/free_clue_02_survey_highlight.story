// The clues on the plan are lit.
[chara_new id=captain name=鈴の船長]
#captain
ごらんください、${UserName}さん。[w]<color=#c23a1c>ここへ導いた手がかり</color>が残っています。[p]
どんな道をたどってきたか、海図は忘れません。[p]
