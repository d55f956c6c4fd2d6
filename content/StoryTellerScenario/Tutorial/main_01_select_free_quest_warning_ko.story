// The player looks for work on the open sea too early.
[chara_new id=captain name="종 선장"]
#captain
먼바다는 나중에 뒤져도 돼. [r]먼저 저 <color=#c23a1c>셋</color> 중 하나를 눌러 봐![p]
