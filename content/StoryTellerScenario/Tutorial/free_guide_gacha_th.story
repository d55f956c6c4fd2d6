// The shells have opened.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
น้ำลงแล้วทิ้ง<color=#c23a1c>เปลือกหอย</color>ไว้บนหาด! [w]มีคนฮัมเพลงอยู่ในอันหนึ่งด้วย[p]
มา ไปดูกันว่าใคร[p]
