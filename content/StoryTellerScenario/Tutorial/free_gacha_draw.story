// Before the first shell.
[chara_new id=captain name=鈴の船長]
#captain
潮がひくと、浜に大きな貝が残ります。[w]耳をあててみてください。[p]
だれかが中で待っています！[r]ひとつひらいてみましょう。[p]
