// Something has appeared on the map by itself.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=surprised]
#captain
어라, ${UserName}! 해도가 [w]<color=#c23a1c>근질근질</color>하대.[p]
아무도 그리지 않은 곳이 가끔 불쑥 나타나. [r]마음이 바뀌기 전에 출항하자![p]
