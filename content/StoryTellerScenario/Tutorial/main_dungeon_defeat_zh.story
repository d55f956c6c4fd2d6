// The first defeat: the window behind leads to the training.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
打輸了也是航程的一部分。[w]大海明天還會在。[p]
再試一次之前，先訓練夥伴吧。[p]
