// The first cloud has been opened.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
ฟ้าใส! [w]แผนที่ก็กว้างขึ้นตั้งเยอะ[p]
เมฆทุกก้อนซ่อนอะไรบางอย่างไว้นะ ${UserName} [r]อยากเปิดกี่ก้อนก็ได้[p]
