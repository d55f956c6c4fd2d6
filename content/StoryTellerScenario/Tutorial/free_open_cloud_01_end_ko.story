// The first cloud has been opened.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
파란 하늘이다! [w]해도도 훨씬 넓어졌어.[p]
구름마다 뭔가 숨기고 있어, ${UserName}. [r]얼마든지 걷어 내 봐.[p]
