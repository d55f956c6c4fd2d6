// The player taps an island too early.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
เกาะนั้นรอหน่อยได้ [r]ไปจับสักตัวใน<color=#c23a1c>สามตัว</color>นั้นก่อน![p]
