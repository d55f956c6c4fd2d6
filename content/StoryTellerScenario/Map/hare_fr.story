// He waits below the Veil Peaks for the snow to melt.
[chara_new id=person name="Lièvre Mousse" src=Prefabs/StoryTeller/Actors/moss_hare]
[global_ui_hide]
[chara_show id=person pos=left]
#person
[chara_mod id=person face=surprised]
B-brr… [w]Tu as vu le <color=#c23a1c>printemps</color> ? [r]On a rendez-vous ici.[p]
[select_option text="Il arrive" label=soon][select_option text="Prends mon écharpe" label=scarf][select_show]
*soon
[chara_mod id=person face=happy]
C'est ce qu'on m'a dit l'an dernier ! [w]Bon, j'attendrai encore un peu.[p]
[jump label=end]
*scarf
[chara_mod id=person face=happy]
Oh ! [w]Pour la peine, je te dis un secret. [r]Les <color=#c23a1c>grands gardiens</color> laissent un trésor, de temps en temps.[p]
*end
[global_ui_show]
