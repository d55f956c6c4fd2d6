// He waits below the Veil Peaks for the snow to melt.
[chara_new id=person name="Moss Hare" src=Prefabs/StoryTeller/Actors/moss_hare]
[global_ui_hide]
[chara_show id=person pos=left]
#person
[chara_mod id=person face=surprised]
B-brr ... [w]Have you seen <color=#c23a1c>spring</color>? [r]We are to meet here.[p]
[select_option text="It is on its way" label=soon][select_option text="Take my scarf" label=scarf][select_show]
*soon
[chara_mod id=person face=happy]
That is what they told me last year! [w]Well, I shall wait a little longer.[p]
[jump label=end]
*scarf
[chara_mod id=person face=happy]
Oh! [w]I'll tell you a secret for it. [r]The <color=#c23a1c>great guardians</color> leave a treasure behind, now and then.[p]
*end
[global_ui_show]
