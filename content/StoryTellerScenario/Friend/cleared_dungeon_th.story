// Of a friend who has surveyed an island.
[chara_new id=captain name="${ShipName}"]
#captain
ไง ${UserName}! [w]ฉันเพิ่งเดินทั่ว<color=#c23a1c>${DungeonName}</color>มา[p]
ตาเธอบ้างไหม [r]อย่าลืมรองเท้าบูตล่ะ![p]
