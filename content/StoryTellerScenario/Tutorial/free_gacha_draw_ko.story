// Before the first shell.
[chara_new id=captain name="종 선장"]
#captain
썰물이 지면 큰 조개가 남아. [w]귀를 대 봐.[p]
안에서 누가 기다리고 있어! [r]열어 봐.[p]
