// He drums for the duels, between the giant and the feast.
[chara_new id=person name="ブリキの鼓手" src=Prefabs/StoryTeller/Actors/tin_drummer]
[global_ui_hide]
[chara_show id=person pos=left]
#person
ドコドン！[w]ここは<color=#c23a1c>決闘場</color>です。[r]海の上だから、転んでも痛くありません。[p]
[select_option text="どうやって戦うの？" label=how][select_option text="もう少し静かに" label=softly][select_show]
*how
左の<color=#c23a1c>「決闘」</color>をタップするだけ。[w]相手はあちらの船長、太鼓はわたしです。[p]
[jump label=end]
*softly
これでも、<size=30>ささやいて</size>いるんですが。[w]ドン。[p]
*end
[global_ui_show]
