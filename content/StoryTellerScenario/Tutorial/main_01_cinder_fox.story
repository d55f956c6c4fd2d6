// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name=鈴の船長]
[chara_new id=other name="ヒノコギツネ"]
#other
仲間？いらないよ。ぜんぜん！[r][w]……あれ、しっぽの火が。[p]
#captain
うそをつくと、しっぽの火が消えるんです。[w]追いかけて、<color=#c23a1c>仲間</color>にしましょう！[p]
