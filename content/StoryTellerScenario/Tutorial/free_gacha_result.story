// After the first shell.
[chara_new id=captain name=鈴の船長]
#captain
ようこそ、船へ！[w]新しい仲間です。[p]
貝は一日ひとつ、ただです。[r]今日のぶんは、またここへ来るまで待っていますよ。[p]
