// Duels have opened.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
다른 선장들이 네 소문을 들었대, ${UserName}. [w][r]<color=#c23a1c>결투</color>를 하자는데.[p]
사이좋게 하자고는 해. [r]버튼은 왼쪽에 있어, 언제든지.[p]
