// Before an island that asks for more.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
小心！[w]住在那裡的比我們還強。[p]
有三位新夥伴想幫忙。[r]稍微<color=#c23a1c>訓練</color>一下，就沒問題了。[p]
