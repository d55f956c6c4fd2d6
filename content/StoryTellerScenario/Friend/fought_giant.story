// Of a friend who has fought the giant.
[chara_new id=captain name="${ShipName}"]
#captain
<color=#c23a1c>あの大物</color>とやりあってきた。[w]ひげが一本こげただけですんだよ。[p]
あとは、きみの仲間にまかせた！[p]
