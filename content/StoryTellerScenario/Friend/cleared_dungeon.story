// Of a friend who has surveyed an island.
[chara_new id=captain name="${ShipName}"]
#captain
やあ、${UserName}！[w]ちょうど「<color=#c23a1c>${DungeonName}</color>」をくまなく歩いてきたところだ。[p]
次はきみの番かな。[r]長ぐつを忘れずにな！[p]
