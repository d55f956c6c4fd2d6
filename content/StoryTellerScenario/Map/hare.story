// He waits below the Veil Peaks for the snow to melt.
[chara_new id=person name="コケウサギ" src=Prefabs/StoryTeller/Actors/moss_hare]
[global_ui_hide]
[chara_show id=person pos=left]
#person
[chara_mod id=person face=surprised]
さ、さむい……。[w]<color=#c23a1c>春</color>を見ませんでしたか？[r]ここで待ち合わせなんです。[p]
[select_option text="もうすぐ来るよ" label=soon][select_option text="マフラーをどうぞ" label=scarf][select_show]
*soon
[chara_mod id=person face=happy]
去年もそう聞きました！[w]じゃあ、もう少しだけ待ちます。[p]
[jump label=end]
*scarf
[chara_mod id=person face=happy]
わあ。[w]お礼に、ひみつをひとつ。[r]<color=#c23a1c>大きな番人</color>は、たまに宝物を落としていくんですよ。[p]
*end
[global_ui_show]
