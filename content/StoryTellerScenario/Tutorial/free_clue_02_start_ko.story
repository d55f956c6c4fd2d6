// A clue has become a place.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
그 단서 기억나? [w]정말 어딘가로 이어졌어![p]
봐, 해도에 새 장소가 생겼어. [r]눌러 봐.[p]
