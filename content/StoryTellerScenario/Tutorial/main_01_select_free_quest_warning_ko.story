// The player taps the open sea, or the captain, too early.
[chara_new id=captain name="종 선장"]
#captain
그건 나중에 해도 돼. [r]먼저 저 <color=#c23a1c>셋</color> 중 하나를 눌러 봐![p]
