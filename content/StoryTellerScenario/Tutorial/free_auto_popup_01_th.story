// Something has appeared on the map by itself.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=surprised]
#captain
อ้าว ${UserName}! แผนที่มัน[w]<color=#c23a1c>คันยิบๆ</color>[p]
นานๆ ทีจะมีที่ที่ไม่มีใครวาดโผล่ขึ้นมาเอง [r]รีบออกเรือก่อนมันจะเปลี่ยนใจ![p]
