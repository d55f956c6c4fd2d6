// Somebody can raise a rank for the first time.
[chara_new id=captain name=鈴の船長]
#captain
新しく来た三人は、同じ仲間です。[w]いつもの仲間は、そのままですよ。[p]
力を合わせれば、<color=#c23a1c>ランク</color>が上がります。「ランクアップ」をどうぞ！[p]
