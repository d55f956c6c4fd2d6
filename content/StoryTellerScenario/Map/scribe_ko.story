// He writes the weather off Kiln Strand.
[chara_new id=person name="잉크 서기" src=Prefabs/StoryTeller/Actors/ink_scribe]
[global_ui_hide]
[chara_show id=person pos=left]
#person
쉿. [w]<color=#c23a1c>내일 날씨</color>를 쓰는 중이야.[p]
"맑음, 곳에 따라 호박"... [w][r]축제 주간에는 늘 이렇게 돼.[p]
[select_option text="비를 좀 넣어 봐" label=rain][select_option text="그대로 둬" label=sun][select_show]
*rain
[chara_mod id=person face=surprised]
절대 싫어! [w][r]<color=#c23a1c>지난주에 해 봤는데</color> 양말이 아직도 젖어 있어.[p]
[jump label=end]
*sun
[chara_mod id=person face=happy]
훌륭한 독자야! [w]네 돛에 바람을 조금 더 써 줄게.[p]
*end
[global_ui_show]
