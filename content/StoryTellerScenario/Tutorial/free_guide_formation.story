// Teams have opened.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
仲間が増えてきました。[w]だれが上陸するか、決めましょう。[p]
甲板に立つのが<color=#c23a1c>編成</color>です。[r]甲板へ行って、新しく来た仲間を引っぱりましょう！[p]
