// He drums for the duels, between the giant and the feast.
[chara_new id=person name="มือกลองดีบุก" src=Prefabs/StoryTeller/Actors/tin_drummer]
[global_ui_hide]
[chara_show id=person pos=left]
#person
ตุ้ม ตะ ตุ้ม! [w]ที่นี่คือ<color=#c23a1c>ลานดวล</color> [r]มีแต่น้ำ ล้มแล้วไม่เจ็บ[p]
[select_option text="สู้กันที่นี่ยังไง" label=how][select_option text="ตีเบาๆ หน่อยได้ไหม" label=softly][select_show]
*how
แตะ<color=#c23a1c>ดวล</color>ทางซ้าย [w]กัปตันอีกคนพาลูกเรือมา ส่วนฉันพาเสียงมา[p]
[jump label=end]
*softly
นี่ฉัน<size=30>กระซิบ</size>อยู่นะ [w]ตุ้ม[p]
*end
[global_ui_show]
