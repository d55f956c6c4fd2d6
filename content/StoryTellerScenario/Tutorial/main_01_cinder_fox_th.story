// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="กัปตันระฆัง"]
[chara_new id=other name="จิ้งจอกขี้เถ้า"]
#other
เพื่อนเหรอ ฉันเนี่ยนะ ไม่ต้องการเลยสักคน! [r][w]...แย่แล้ว หางฉัน[p]
#captain
พอมันโกหก ไฟก็ดับ [w]ตามไปเลย ${UserName}! ตัวนั้นอยากเป็น<color=#c23a1c>เพื่อน</color>กับเรา[p]
