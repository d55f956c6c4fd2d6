// The first words on the sea.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[bg_new id=place src=Art/bg_harbour]
:[bg_show id=place duration=0.5]:[chara_show id=captain duration=0.3]
#captain
嘿，${UserName}！[w][r]這裡是提燈灣，海圖上目前只畫到這裡。[p]
[chara_mod id=captain face=happy][chara_anim id=captain name=nod]
其他地方都蓋著雲。[r]雲底下有島，還有沒見過的夥伴在等著。[p]
// The chart lies there again.
[chara_hide id=captain]:[bg_hide duration=0.5]
你看，有<color=#c23a1c>三位</color>很想跟我們一起航海！[w][r]要追哪一位呢？點一位吧。[p]
