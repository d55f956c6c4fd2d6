// Another survey that leads to a clue.
[chara_new id=captain name=鈴の船長]
#captain
今度はもっといい手がかりが見つかりそうです。[w]鼻がそう言っています。[p]
スタミナはいりません。[r]出発しましょう！[p]
