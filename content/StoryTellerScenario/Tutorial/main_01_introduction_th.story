// The first words on the sea.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[bg_new id=place src=Art/bg_harbour]
:[bg_show id=place duration=0.5]:[chara_show id=captain duration=0.3]
#captain
ยินดีต้อนรับ ${UserName}! [w]ที่นี่อ่าวตะเกียง บนแผนที่มีวาดไว้แค่นี้แหละ[p]
[chara_mod id=captain face=happy][chara_anim id=captain name=nod]
ที่อื่นมีแต่เมฆ [r]ข้างใต้มีเกาะรออยู่ และมีเพื่อนที่เรายังไม่เคยเจอ[p]
// The chart lies there again.
[chara_hide id=captain]:[bg_hide duration=0.5]
ดูสิ <color=#c23a1c>สามตัว</color>นี้อยากไปกับเราด้วย! [w]จะวิ่งตามตัวไหนดี แตะเลย[p]
