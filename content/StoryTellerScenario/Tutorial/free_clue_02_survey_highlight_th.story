// The clues on the plan are lit.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
ดูตรงนี้สิ ${UserName} [w]<color=#c23a1c>เบาะแสที่พาเรามา</color>ถึงที่นี่[p]
แผนที่ไม่เคยลืมทางที่เราผ่านมา[p]
