// There is no cloud near the quest that the player has tapped.
[chara_new id=captain name=鈴の船長]
#captain
その近くには雲がありません。[r]海図のはしをさがしてみましょう。[p]
