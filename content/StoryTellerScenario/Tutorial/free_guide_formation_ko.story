// Teams have opened.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
이제 우리도 제법 많아졌어. [w][r]누가 뭍에 오를지 정해야지.[p]
네 <color=#c23a1c>팀</color>이 갑판에 서 있어. [r]갑판으로 가서 새로 온 동료를 끌어 올려 줘![p]
