// The clues on the plan are lit.
[chara_new id=captain name="종 선장"]
#captain
여길 봐, ${UserName}. [w]우리를 이리로 <color=#c23a1c>이끈 단서들</color>이야.[p]
해도는 우리가 온 길을 절대 잊지 않아.[p]
