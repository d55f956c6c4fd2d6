// Somebody can raise a rank for the first time.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
สามคนที่มาใหม่เป็นชนิดเดียวกัน [w]เพื่อนเก่าของเธอยังอยู่เหมือนเดิม[p]
ช่วยกันก็ดันคนหนึ่งขึ้น<color=#c23a1c>ขั้น</color>สูงกว่าได้ ลองดูที่ "เลื่อนขั้น" สิ![p]
