// The panel with all teams is open for the first time.
[chara_new id=captain name="종 선장"]
#captain
좋은 선장은 <color=#c23a1c>팀</color>이 하나만 있지 않아.[p]
한 팀이 아직 비어 있어. [w]새 동료를 태우자.[p]
