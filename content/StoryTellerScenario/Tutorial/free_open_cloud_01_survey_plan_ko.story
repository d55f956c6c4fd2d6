// The first survey below a cloud.
[chara_new id=captain name="종 선장"]
#captain
이곳은 <color=#c23a1c>구름 아래</color> 있어. [w]아직 어느 해도에도 없어.[p]
조사하면 구름이 걷혀. [r]이번엔 스태미나가 하나도 안 들어![p]
