// He mends nets between the first two islands.
[chara_new id=person name="Anchor Otter" src=Prefabs/StoryTeller/Actors/anchor_otter]
[global_ui_hide]
[chara_show id=person pos=left]
#person
Ahoy, ${UserName}. [w]I am mending my net. [r]It isn't for fish. It catches <color=#c23a1c>naps</color>.[p]
[select_option text="Do you know anything useful?" label=advice][select_option text="Sleep well" label=sleep][select_show]
*advice
Put each ornament on a place of <color=#c23a1c>its own colour</color>. [w]Everybody tries harder then.[p]
[jump label=end]
*sleep
[chara_mod id=person face=happy]
Ah, somebody who understands. [w]You may have half of my anchor.[p]
*end
[global_ui_show]
