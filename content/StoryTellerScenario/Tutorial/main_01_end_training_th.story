// After the first quests.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
${CharacterName} พร้อมลุยต่อแล้ว [w]เธอก็ด้วย ${UserName}![p]
<color=#c23a1c>เกาะ</color>แรกรออยู่ [r]แตะเลย แล้วเราจะออกเดินทาง[p]
