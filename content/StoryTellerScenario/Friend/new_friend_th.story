// Of a friend who has met somebody new.
[chara_new id=captain name="${ShipName}"]
#captain
<color=#c23a1c>${CharacterName}</color>ขึ้นเรือมาแล้ว [w]แล้วก็นอนเปลที่ดีที่สุดไปแล้วด้วย[p]
สมุดภาพของฉันได้เพิ่มอีกหน้าแล้ว[p]
