// There is no cloud near the quest that the player has tapped.
[chara_new id=captain name="종 선장"]
#captain
그곳 근처에는 구름이 없어. [r]해도 가장자리에서 찾아보자.[p]
