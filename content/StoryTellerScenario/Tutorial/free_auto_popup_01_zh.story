// Something has appeared on the map by itself.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=surprised]
#captain
哎呀，${UserName}！海圖在[w]<color=#c23a1c>發癢</color>。[p]
有時候，沒人畫過的地方會自己冒出來。[r]趁它還沒改變主意，快啟航吧！[p]
