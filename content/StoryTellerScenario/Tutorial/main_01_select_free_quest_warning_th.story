// The player looks for work on the open sea too early.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
เดี๋ยวก็มีเวลาค้นทะเลกว้าง [r]ทีละอย่างนะ ${UserName}![p]
