// Teams have opened.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
仲間がふえてきました。[w]だれが上陸するか、きめましょう。[p]
甲板で<color=#c23a1c>編成</color>ができます。[r]見に行きましょう！[p]
