// The player taps an island too early.
[chara_new id=captain name="종 선장"]
#captain
그 섬은 좀 기다려도 돼. [r]먼저 저 <color=#c23a1c>셋</color> 중 하나를 잡자![p]
