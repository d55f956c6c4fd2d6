// He writes the weather off Kiln Strand.
[chara_new id=person name="墨水書記" src=Prefabs/StoryTeller/Actors/ink_scribe]
[global_ui_hide]
[chara_show id=person pos=left]
#person
噓。[w]我在寫<color=#c23a1c>明天的天氣</color>。[p]
「晴時多雲，偶陣南瓜」……[w][r]慶典那週總是變成這樣。[p]
[select_option text="加點雨吧" label=rain][select_option text="這樣就好" label=sun][select_show]
*rain
[chara_mod id=person face=surprised]
才不要！[w][r]我<color=#c23a1c>上星期才做過</color>，襪子到現在還是濕的。[p]
[jump label=end]
*sun
[chara_mod id=person face=happy]
真是好讀者！[w]我替你的帆多加一點風。[p]
*end
[global_ui_show]
