// There is no cloud near the quest that the player has tapped.
[chara_new id=captain name="Bell Captain"]
#captain
No cloud is near that place. [r]Let us look for one at the edge of the chart.[p]
