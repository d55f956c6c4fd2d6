// A clue has become a place.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
あの手がかりをおぼえていますか？[w][r]ほんものでした！[p]
海図に新しい場所があります。[r]タップしてみましょう。[p]
