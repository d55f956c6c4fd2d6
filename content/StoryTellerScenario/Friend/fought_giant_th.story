// Of a friend who has fought the giant.
[chara_new id=captain name="${ShipName}"]
#captain
ฉันไปหา<color=#c23a1c>ตัวยักษ์</color>มา [w]เสียไปแค่เคราครึ่งเดียวเอง[p]
ที่เหลือขึ้นอยู่กับลูกเรือของเธอแล้ว![p]
