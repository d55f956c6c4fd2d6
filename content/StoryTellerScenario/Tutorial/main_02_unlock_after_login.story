// The first island is done.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[bg_new id=place src=Art/bg_deck]
:[bg_show id=place duration=0.5]:[chara_show id=captain duration=0.3]
[chara_mod id=captain face=happy][chara_anim id=captain name=jump]
#captain
やりました！[w]浦じゅうが${UserName}さんのうわさをしています。[p]
[chara_mod id=captain face=normal]
船のなかも案内しましょう。[p]
[message_hide][chara_hide id=captain]:[bg_hide duration=0.5]
