// The player taps an island too early.
[chara_new id=captain name=鈴の船長]
#captain
あの島はもう少しあとで。[r]先に、あの<color=#c23a1c>三びき</color>のだれかを追いかけましょう！[p]
