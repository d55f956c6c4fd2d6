// He writes the weather off Kiln Strand.
[chara_new id=person name="Scribe d'Encre" src=Prefabs/StoryTeller/Actors/ink_scribe]
[global_ui_hide]
[chara_show id=person pos=left]
#person
Chut. [w]J'écris le <color=#c23a1c>temps de demain</color>.[p]
« Du soleil, avec des citrouilles par endroits »… [w]La semaine de la fête, ça finit toujours comme ça.[p]
[select_option text="Essaie la pluie" label=rain][select_option text="Laisse comme ça" label=sun][select_show]
*rain
[chara_mod id=person face=surprised]
Jamais ! [w]Je l'ai <color=#c23a1c>fait la semaine dernière</color>, et mes chaussettes sont encore mouillées.[p]
[jump label=end]
*sun
[chara_mod id=person face=happy]
Enfin quelqu'un qui sait lire ! [w]J'ajoute un peu de vent pour tes voiles.[p]
*end
[global_ui_show]
