// Of a friend who has won a duel.
[chara_new id=captain name="${ShipName}"]
#captain
ฉันชนะ<color=#c23a1c>ดวล</color>แล้ว ${UserName}! [w]ขนาดนกนางนวลของกัปตันฝั่งโน้นยังปรบมือให้[p]
ถึงตาเธอเมื่อไร ฉันจะไปนั่งแถวหน้าสุด[p]
