// The shells have opened.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
潮水在沙灘上留下了<color=#c23a1c>貝殼</color>！[w][r]其中一個裡面有人在哼歌。[p]
來，看看是誰。[p]
