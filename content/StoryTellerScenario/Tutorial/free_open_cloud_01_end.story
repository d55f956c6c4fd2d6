// The first cloud has been opened.
[chara_new id=captain name=鈴の船長]
#captain
青空です！[w]海図もこんなに広がりました。[p]
どの雲にも、なにかがかくれています。[r]どんどんひらきましょう、${UserName}。[p]
