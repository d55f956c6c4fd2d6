// After the first shell.
[chara_new id=captain name="종 선장"]
#captain
우리 배에 온 걸 환영해! [w]선원이 하나 늘었네.[p]
조개는 물때마다 와. [r]내일 또 보자.[p]
