// Somebody comes to the training ground for the first time.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
ここは<color=#c23a1c>特訓場</color>です。[p]
仲間は冒険で強くなりますが、ここできたえれば、もっと早いですよ。[p]
わらの騎士が手伝ってくれます。まずは「レベルアップ」へどうぞ！[p]
