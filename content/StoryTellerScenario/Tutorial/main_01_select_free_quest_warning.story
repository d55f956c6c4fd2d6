// The player taps the open sea, or the captain, too early.
[chara_new id=captain name=鈴の船長]
#captain
それは、またあとで。[r]まずは、あの<color=#c23a1c>三びき</color>のだれかをタップしましょう！[p]
