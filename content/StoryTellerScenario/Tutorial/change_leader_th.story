// The empty team needs a leader.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
ให้ ${CharacterName} เป็น<color=#c23a1c>หัวหน้า</color>ดีไหม[p]
ลากการ์ดไปที่ช่องตรงกลาง[p]
