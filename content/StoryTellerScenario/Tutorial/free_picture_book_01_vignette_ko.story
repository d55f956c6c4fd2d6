// After the first complete scene.
[chara_new id=scribe name="잉크 서기" src=Prefabs/StoryTeller/Actors/ink_scribe]
[chara_show id=scribe pos=right face=happy]
#scribe
장면 하나를 다 채웠네! [w]보상은 선물함에 넣어 뒀어.[p]
아직 그림자뿐인 것도 있어. [r]찾으면 다시 들여다봐.[p]
