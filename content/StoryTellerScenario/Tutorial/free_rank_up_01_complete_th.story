// The first rank is won.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
ขั้นสูงขึ้น เลเวลสูงสุดก็สูงขึ้นด้วย[p]
เจอชนิดเดียวกันเพิ่มแล้วกลับมานะ[p]
