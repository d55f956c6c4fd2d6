// The way to the island is covered.
[chara_new id=captain name=鈴の船長]
#captain
<color=#c23a1c>雲</color>が行く手をふさいでいます。[w]下からなら、吹きとばせます。[p]
