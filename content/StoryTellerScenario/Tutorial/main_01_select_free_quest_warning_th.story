// The player looks for work on the open sea too early.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
ทะเลกว้างไว้ทีหลังก็ได้ [r]แตะสักตัวใน<color=#c23a1c>สามตัว</color>นั้นก่อน![p]
