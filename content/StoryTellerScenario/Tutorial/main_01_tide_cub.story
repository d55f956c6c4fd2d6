// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name=鈴の船長]
[chara_new id=other name="ナミコグマ"]
#other
波がひとつ、波がふたつ……[w][r]あっ、これはもう持ってる！[p]
#captain
波を集める子です、${UserName}さん。[w]追いついたら、<color=#c23a1c>仲間</color>になってくれますよ。[p]
