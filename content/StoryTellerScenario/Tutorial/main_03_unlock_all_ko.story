// From now on everything is open.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
내가 버튼 앞에 서 있었네! 비켜 줄 테니, 거기서 동료를 <color=#c23a1c>훈련</color>하고 <color=#c23a1c>상점</color>에도 가 봐. [w]섬에 갈 때마다 더 열려.[p]
해도는 네 거야, ${UserName}. [r]어디로 갈까?[p]
