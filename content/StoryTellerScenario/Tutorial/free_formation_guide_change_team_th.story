// Ornaments, and a second team.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
ฉันเจอของแต่งอยู่ในท้องเรือ [w]เอาขึ้นมาวางบนดาดฟ้า แล้วทั้งทีมจะแข็งแกร่งขึ้น[p]
แล้วก็มีที่ให้อีก<color=#c23a1c>ทีม</color> [r]มาเติมให้เต็มกัน![p]
