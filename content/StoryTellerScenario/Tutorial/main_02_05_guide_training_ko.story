// Somebody comes to the training ground for the first time.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
여기가 <color=#c23a1c>훈련장</color>이야.[p]
동료들은 모험할 때마다 강해지지만, [r]여기서는 훨씬 빨라.[p]
짚 기사가 도우러 왔어. "레벨 업"부터 시작하자![p]
