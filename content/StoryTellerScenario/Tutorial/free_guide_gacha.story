// The shells have opened.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
浜に<color=#c23a1c>貝</color>がたくさん！[w][r]だれかが中で歌っています。[p]
だれなのか、見に行きましょう。[p]
