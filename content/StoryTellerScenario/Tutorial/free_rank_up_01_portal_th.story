// Somebody can raise a rank for the first time.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
เธอเจอเพื่อนชนิดเดียวกันหลายคนแล้ว[p]
ช่วยกันก็ดันคนหนึ่งขึ้น<color=#c23a1c>ขั้น</color>สูงกว่าได้ ลองดูที่ "เลื่อนขั้น" สิ![p]
