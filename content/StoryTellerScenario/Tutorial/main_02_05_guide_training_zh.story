// Somebody comes to the training ground for the first time.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
這裡是<color=#c23a1c>訓練場</color>。[p]
每趟旅程夥伴都會成長，不過在這裡快多了。[p]
稻草騎士來幫忙了。先從「升級」開始吧！[p]
