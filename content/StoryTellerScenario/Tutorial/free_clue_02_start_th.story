// A clue has become a place.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
จำเบาะแสนั้นได้ไหม [w]มันพาไปที่ไหนสักแห่งจริงๆ![p]
ดูสิ มีที่ใหม่บนแผนที่ [r]แตะเลย[p]
