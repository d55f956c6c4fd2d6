// Ornaments, and a second team.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
ฉันเจอของไว้ตั้งบนดาดฟ้าในท้องเรือ [w]มันทำให้ทั้งทีมแข็งแกร่งขึ้น[p]
แล้วก็มีที่ให้อีก<color=#c23a1c>ทีม</color> [r]มาเติมให้เต็มกัน![p]
