// He waits below the Veil Peaks for the snow to melt.
[chara_new id=person name="이끼 토끼" src=Prefabs/StoryTeller/Actors/moss_hare]
[global_ui_hide]
[chara_show id=person pos=left]
#person
[chara_mod id=person face=surprised]
으, 으... [w]<color=#c23a1c>봄</color> 못 봤어? [r]여기서 만나기로 했는데.[p]
[select_option text="오는 중이야" label=soon][select_option text="내 목도리 받아" label=scarf][select_show]
*soon
[chara_mod id=person face=happy]
작년에도 그렇게 말했어! [w]뭐, 조금 더 기다리지.[p]
[jump label=end]
*scarf
[chara_mod id=person face=happy]
오! [w]그럼 비밀 하나 알려 줄게. [r]<color=#c23a1c>커다란 수호자</color>는 가끔 보물을 두고 가.[p]
*end
[global_ui_show]
