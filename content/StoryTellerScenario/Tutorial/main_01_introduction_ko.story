// The first words on the sea.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[bg_new id=place src=Art/bg_harbour]
:[bg_show id=place duration=0.5]:[chara_show id=captain duration=0.3]
#captain
안녕, ${UserName}! [w]여기는 등불 포구야. 해도에 그려진 건 여기까지뿐이지.[p]
[chara_mod id=captain face=happy][chara_anim id=captain name=nod]
나머지는 다 구름에 덮였어. [r]그 아래에서 섬들과 아직 못 만난 동료들이 기다리고 있어.[p]
// The chart lies there again.
[chara_hide id=captain]:[bg_hide duration=0.5]
봐, 우리랑 항해하고 싶어 하는 애가 <color=#c23a1c>셋</color>이나 있어! [w]누구를 쫓아갈까? 하나를 눌러 봐.[p]
