// The first defeat: the window behind leads to the training.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
負けるのも航海のうちです。[w]海はいつでも待っていますよ。[p]
その前に、仲間をきたえていきましょう。[p]
