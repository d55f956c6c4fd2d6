// The first look into the picture book.
[chara_new id=scribe name="Scribe d'Encre" src=Prefabs/StoryTeller/Actors/ink_scribe]
[chara_show id=scribe pos=right]
#scribe
Bienvenue dans mon livre d'images. [w]Tous ceux que tu as rencontrés y sont.[p]
Chaque mer a des scènes à compléter. [r]Viens en voir une.[p]
