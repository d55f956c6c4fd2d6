// He mends nets between the first two islands.
[chara_new id=person name="Loutre à l'Ancre" src=Prefabs/StoryTeller/Actors/anchor_otter]
[global_ui_hide]
[chara_show id=person pos=left]
#person
Ohé, ${UserName}. [w]Je répare mon filet. [r]Il n'est pas pour le poisson. Il attrape des <color=#c23a1c>siestes</color>.[p]
[select_option text="Tu sais quelque chose d'utile ?" label=advice][select_option text="Dors bien" label=sleep][select_show]
*advice
Pose chaque bibelot sur une place de <color=#c23a1c>sa couleur</color>. [w]Tout le monde y met alors plus de cœur.[p]
[jump label=end]
*sleep
[chara_mod id=person face=happy]
Ah, quelqu'un qui comprend. [w]Je te prête la moitié de mon ancre.[p]
*end
[global_ui_show]
