// The panel with all teams is open for the first time.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
กัปตันเก่งๆ ต้องมีมากกว่าหนึ่ง<color=#c23a1c>ทีม</color>[p]
ยังมีทีมว่างอยู่ทีมหนึ่ง [w]พาคนใหม่ขึ้นเรือกันเถอะ[p]
