// The second choice of clues.
[chara_new id=captain name=鈴の船長]
#captain
手がかりが増えましたね。[w]印が多いほど、<color=#c23a1c>いいもの</color>が待っています。[p]
真ん中のこれなんて、どうでしょう？[p]
