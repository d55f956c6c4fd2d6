// After the first complete scene.
[chara_new id=scribe name="Scribe d'Encre" src=Prefabs/StoryTeller/Actors/ink_scribe]
[chara_show id=scribe pos=right face=happy]
#scribe
Une scène entière ! [w]Ta récompense attend parmi les cadeaux.[p]
Certains ne sont encore que des ombres. [r]Repasse quand tu les auras trouvés.[p]
