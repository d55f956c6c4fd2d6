// Somebody can raise a rank for the first time.
[chara_new id=captain name=鈴の船長]
#captain
同じ仲間が、何人も集まりましたね。[p]
力を合わせれば、<color=#c23a1c>ランク</color>が上がります。「ランクアップ」をどうぞ！[p]
