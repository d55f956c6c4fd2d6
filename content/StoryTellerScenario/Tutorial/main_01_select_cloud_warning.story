// The player taps a cloud that the lesson is not about.
[chara_new id=captain name=鈴の船長]
#captain
その雲ではありません。[r]まずは、手がさしている雲を晴らしましょう。[p]
