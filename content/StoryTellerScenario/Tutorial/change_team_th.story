// The panel with all teams is open for the first time.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
กัปตันที่ดีมี<color=#c23a1c>ทีม</color>มากกว่าหนึ่ง[p]
ยังมีทีมว่างอยู่ทีมหนึ่ง [w]พาคนใหม่ขึ้นเรือกันเถอะ[p]
