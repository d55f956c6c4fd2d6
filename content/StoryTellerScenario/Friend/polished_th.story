// Of a friend who has finished an ornament.
[chara_new id=captain name="${ShipName}"]
#captain
ดูสิ ${UserName}! [w]<color=#c23a1c>${OrnamentName}</color>ของฉันขัดให้เงากว่านี้ไม่ได้แล้ว[p]
ถ้ามองดีๆ จะเห็นอากาศของพรุ่งนี้อยู่ในนั้น[p]
