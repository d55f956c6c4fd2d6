// Before an island that asks for more.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
ระวัง! [w]ใครที่อยู่ที่นั่นแข็งแกร่งกว่าเรา[p]
เพื่อนใหม่สามคนอยากช่วย [r]<color=#c23a1c>ฝึก</color>สักหน่อยก็เอาอยู่[p]
