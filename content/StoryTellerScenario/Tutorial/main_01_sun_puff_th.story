// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="กัปตันระฆัง"]
[chara_new id=other name="ปุยแดด"]
#other
ใครอยากได้แดดสักหย่อมไหม [r][w]ฉันพกมาแค่หย่อมเดียว[p]
#captain
อุ่นดีแท้ เจ้าตัวเล็ก! [w]แต่มันวิ่งอยู่ตลอด ตามให้ทันนะ ${UserName} แล้วมันจะเป็น<color=#c23a1c>เพื่อน</color>เรา[p]
