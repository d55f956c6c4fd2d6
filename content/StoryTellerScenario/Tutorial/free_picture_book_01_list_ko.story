// The first look into the picture book.
[chara_new id=scribe name="잉크 서기" src=Prefabs/StoryTeller/Actors/ink_scribe]
[chara_show id=scribe pos=right]
#scribe
어서 와, 내 그림 도감이야. [w][r]네가 만난 모두가 들어 있어.[p]
바다마다 채워야 할 장면이 있어. [r]자, 하나 볼까?[p]
