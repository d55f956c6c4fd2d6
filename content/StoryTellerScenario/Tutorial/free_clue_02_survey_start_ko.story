// Another survey that leads to a clue.
[chara_new id=captain name="종 선장"]
#captain
이번에는 더 좋은 단서가 있을 거야. [w]내 코가 그래.[p]
스태미나는 들지 않아. [r]떠나자![p]
