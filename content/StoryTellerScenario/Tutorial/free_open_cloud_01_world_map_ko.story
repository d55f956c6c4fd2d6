// How a cloud is opened.
[chara_new id=captain name="종 선장"]
#captain
구름 아래를 조사하면 구름이 걷혀. [r]저기 저 구름을 눌러 봐![p]
