// Duels have opened.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
กัปตันคนอื่นได้ยินเรื่องเธอแล้ว ${UserName} [w]เขาขอ<color=#c23a1c>ดวล</color>ด้วย[p]
เขาบอกว่าดวลแบบเพื่อนๆ [r]ปุ่มอยู่ทางซ้าย พร้อมเมื่อไรก็ได้[p]
