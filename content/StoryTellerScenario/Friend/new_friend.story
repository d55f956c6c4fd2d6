// Of a friend who has met somebody new.
[chara_new id=captain name="${ShipName}"]
#captain
うちの船に<color=#c23a1c>${CharacterName}</color>が来たんだ。[w]もういちばんいいハンモックで寝ているよ。[p]
図鑑のページも、これでひとつ埋まった。[p]
