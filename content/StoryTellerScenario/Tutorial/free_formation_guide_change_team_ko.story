// Ornaments, and a second team.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
창고에서 갑판에 둘 걸 찾았어. [w]팀 모두가 강해져.[p]
<color=#c23a1c>팀</color>을 하나 더 만들 자리도 있어. [r]채워 보자![p]
