// The new leader has brought a board.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
หัวหน้าทุกคนพาเกาะมาด้วย![p]
มีที่ให้วาง<color=#c23a1c>ของแต่ง</color>ด้วย [w]มันทำให้ทั้งทีมแข็งแกร่งขึ้น[p]
