// Teams have opened.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
我們的人已經不少了。[w]該決定由誰上岸了。[p]
你的<color=#c23a1c>隊伍</color>就站在甲板上。[r]我們過去，把最新來的夥伴拖上去吧！[p]
