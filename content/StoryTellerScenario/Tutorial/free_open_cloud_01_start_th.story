// The way to the island is covered.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
มี<color=#c23a1c>เมฆ</color>ขวางทางเราอยู่ [w]เป่ามันออกได้ แต่ต้องเป่าจากข้างล่าง[p]
