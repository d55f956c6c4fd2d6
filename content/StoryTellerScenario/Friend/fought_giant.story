// Of a friend who has fought the giant.
[chara_new id=captain name="船長"]
#captain
<color=#c23a1c>巨大なあいつ</color>とやりあってきた。 [w]ひげが一本こげただけですんだよ。[p]
あとは、きみの仲間にまかせた！[p]
