// After the first shell.
[chara_new id=captain name=鈴の船長]
#captain
ようこそ、船へ！[w]新しい仲間です。[p]
貝は毎日ながれつきます。[r]また見にきてください。[p]
