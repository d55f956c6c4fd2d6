// Ornaments, and a second team.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
我在船艙裡找到可以裝飾甲板的東西。[w]它會讓整個隊伍變強。[p]
而且還有空位可以再編一支<color=#c23a1c>隊伍</color>。[r]來填滿它吧！[p]
