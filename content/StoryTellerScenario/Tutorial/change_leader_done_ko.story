// The new leader has brought a board.
[chara_new id=captain name="종 선장"]
#captain
리더는 저마다 섬을 하나씩 가져와![p]
<color=#c23a1c>장식품</color>을 둘 자리도 있어. [w]팀 모두를 강하게 해 줘.[p]
