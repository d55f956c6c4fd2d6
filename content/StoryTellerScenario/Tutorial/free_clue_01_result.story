// The first clue.
[chara_new id=captain name=鈴の船長]
#captain
おや、地面に何か残っていますよ。[w][r]<color=#c23a1c>手がかり</color>です！[p]
たどれば、次の場所が海図に浮かびます。[r]ひとつ選んでください。[p]
