// He mends nets between the first two islands.
[chara_new id=person name="닻 수달" src=Prefabs/StoryTeller/Actors/anchor_otter]
[global_ui_hide]
[chara_show id=person pos=left]
#person
어이, ${UserName}. [w]그물을 고치는 중이야. [r]물고기용이 아니야. <color=#c23a1c>낮잠</color>을 잡는 그물이지.[p]
[select_option text="쓸모 있는 얘기 없어?" label=advice][select_option text="잘 자" label=sleep][select_show]
*advice
장식품은 <color=#c23a1c>같은 색</color> 자리에 놓아 봐. [w][r]그러면 모두 더 힘을 내.[p]
[jump label=end]
*sleep
[chara_mod id=person face=happy]
아, 말이 통하는구나. [w]내 닻 절반은 네 거야.[p]
*end
[global_ui_show]
