// Teams have opened.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
พวกเราเยอะขึ้นแล้ว [w]ได้เวลาเลือกว่าใครจะขึ้นฝั่ง[p]
<color=#c23a1c>ทีม</color>ของเธอยืนอยู่บนดาดฟ้า [r]ไปที่นั่นกัน แล้วลากลูกเรือใหม่ขึ้นไปเลย![p]
