// The first survey below a cloud.
[chara_new id=captain name=鈴の船長]
#captain
この場所は<color=#c23a1c>雲の下</color>にあります。[w]海図にもまだ描かれていません。[p]
調べれば雲が晴れます。[r]今回はスタミナもいりません！[p]
