// Every Sunday.
[chara_new id=captain name="กัปตันระฆัง" src=Prefabs/StoryTeller/Actors/bell_captain]
[global_ui_hide]
[chara_show id=captain pos=left face=happy]
#captain
วันนี้เป็น<color=#c23a1c>วันตลาดนัด</color>ที่อ่าวตะเกียงนะ ${UserName} [w]ทั้งท่าเรือมีแต่กลิ่นส้ม[p]
[global_ui_show]
