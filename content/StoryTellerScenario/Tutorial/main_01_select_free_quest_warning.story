// The player looks for work on the open sea too early.
[chara_new id=captain name=鈴の船長]
#captain
海の調査は、またあとで。[r]まずは、あの<color=#c23a1c>三びき</color>のだれかをタップしましょう！[p]
