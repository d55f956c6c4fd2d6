// There is no cloud near the quest that the player has tapped.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
แถวนั้นไม่มีเมฆ [r]ไปหาที่ขอบแผนที่กัน[p]
