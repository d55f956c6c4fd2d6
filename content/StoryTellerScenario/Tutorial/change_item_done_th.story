// The first ornament stands.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
เหมาะกับพวกเขาจริงๆ![p]
เปลี่ยนทีมที่นี่ได้ทุกเมื่อเลย[p]
