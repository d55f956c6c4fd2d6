// The player taps the open sea, or the captain, too early.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
อันนั้นไว้ทีหลังก็ได้ [r]แตะสักตัวใน<color=#c23a1c>สามตัว</color>นั้นก่อน![p]
