// He drums for the duels, between the giant and the feast.
[chara_new id=person name="양철 고수" src=Prefabs/StoryTeller/Actors/tin_drummer]
[global_ui_hide]
[chara_show id=person pos=left]
#person
두둥! [w]여기는 <color=#c23a1c>결투장</color>이야. [r]온통 물이라 넘어져도 안 아파.[p]
[select_option text="여기서 어떻게 싸워?" label=how][select_option text="조금만 살살 쳐 줄래?" label=softly][select_show]
*how
왼쪽의 <color=#c23a1c>결투</color>를 눌러 봐. [w]싸울 상대는 선장들이, 소리는 내가 맡을게.[p]
[jump label=end]
*softly
이게 <size=30>속삭이는</size> 거야. [w]둥.[p]
*end
[global_ui_show]
