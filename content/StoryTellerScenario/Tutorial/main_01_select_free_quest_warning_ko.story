// The player looks for work on the open sea too early.
[chara_new id=captain name="종 선장"]
#captain
먼바다를 뒤질 시간은 나중에 있어. [r]하나씩 하자, ${UserName}![p]
