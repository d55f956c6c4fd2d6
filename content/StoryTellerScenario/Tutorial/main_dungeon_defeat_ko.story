// The first defeat: the window behind leads to the training.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
지는 것도 항해의 일부야. [w][r]바다는 내일도 그대로 있어.[p]
다시 하기 전에 동료들을 훈련하자.[p]
