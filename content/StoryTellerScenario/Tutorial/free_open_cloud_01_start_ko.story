// The way to the island is covered.
[chara_new id=captain name="종 선장"]
#captain
<color=#c23a1c>구름</color>이 길을 막고 있어. [w][r]불어 버릴 수 있는데, 아래에서만 돼.[p]
