// The empty team needs a leader.
[chara_new id=captain name="搖鐘船長"]
#captain
讓${CharacterName}當<color=#c23a1c>隊長</color>好嗎？[p]
把卡片拖到中間的位置。[p]
