// Another captain has found a giant.
[chara_new id=captain name="${ShipName}"]
#captain
出番だぞ、「<color=#c23a1c>${DungeonName}</color>」だ！[w]ひとりじゃとてもかなわない。[r]手を貸してくれ！[p]
