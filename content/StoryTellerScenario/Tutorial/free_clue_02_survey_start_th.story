// Another survey that leads to a clue.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
คราวนี้จะมีเบาะแสที่ดีกว่า [w]จมูกฉันบอกมา[p]
ไม่ใช้พลังงานเลย [r]ไปกันเถอะ![p]
