// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="搖鐘船長"]
[chara_new id=other name="太陽毛球"]
#other
有人想要一小片陽光嗎？[r][w]我只帶了一片。[p]
#captain
真是個暖洋洋的小傢伙！[w]就是老愛到處跑。${UserName}，追上牠，牠就是我們的<color=#c23a1c>夥伴</color>了。[p]
