// The first rank is won.
[chara_new id=captain name="종 선장"]
#captain
랭크가 오르면 최고 레벨도 올라.[p]
같은 종류를 더 찾으면 또 와.[p]
