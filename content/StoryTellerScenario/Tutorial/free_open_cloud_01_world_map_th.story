// How a cloud is opened.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
สำรวจใต้เมฆแล้วเมฆจะเปิด [r]แตะก้อนตรงโน้นสิ![p]
