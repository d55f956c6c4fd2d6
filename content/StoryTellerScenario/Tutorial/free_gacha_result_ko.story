// After the first shell.
[chara_new id=captain name="종 선장"]
#captain
우리 배에 어서 와! [w]동료가 하나 늘었네.[p]
조개 하나는 매일 공짜야. [r]오늘 몫은 다시 올 때까지 기다릴 거야.[p]
