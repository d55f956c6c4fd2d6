// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name=鈴の船長]
[chara_new id=other name="ヒダマリドリ"]
#other
ひなた、いりませんか？[r][w]ひとつだけ、かかえてます。[p]
#captain
あたたかい子ですね、${UserName}さん。[w]でも、すぐ逃げるんです。追いついて、<color=#c23a1c>仲間</color>にしましょう！[p]
