// The first words on the sea.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[bg_new id=place src=Art/bg_harbour]
:[bg_show id=place duration=0.5]:[chara_show id=captain duration=0.3]
#captain
ようこそ、${UserName}さん！[w][r]ここが海図にのっている、[r]ただひとつの海です。[p]
[chara_mod id=captain face=happy][chara_anim id=captain name=nod]
ほかはみんな雲の下。[r]島も、まだ見ぬ仲間も、そこで待っています。[p]
// The chart lies there again.
[chara_hide id=captain]:[bg_hide duration=0.5]
おや、いっしょに来たそうな子が<color=#c23a1c>三びき</color>。[w]どの子を追いかけますか？タップしてください！[p]
