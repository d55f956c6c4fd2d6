// He mends nets between the first two islands.
[chara_new id=person name="イカリラッコ" src=Prefabs/StoryTeller/Actors/anchor_otter]
[global_ui_hide]
[chara_show id=person pos=left]
#person
やあ、${UserName}。[w]網をつくろっているんだ。[r]魚じゃなくて、<color=#c23a1c>昼寝</color>をつかまえる網をね。[p]
[select_option text="いいことを教えて" label=advice][select_option text="おやすみ" label=sleep][select_show]
*advice
飾りは、<color=#c23a1c>自分と同じ色</color>の場所に置くといい。[w]みんな、そのほうが張りきるよ。[p]
[jump label=end]
*sleep
[chara_mod id=person face=happy]
おや、話が分かるね。[w][r]いかりを半分、貸してあげよう。[p]
*end
[global_ui_show]
