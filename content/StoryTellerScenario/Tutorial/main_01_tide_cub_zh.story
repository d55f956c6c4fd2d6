// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="搖鐘船長"]
[chara_new id=other name="潮汐小熊"]
#other
一個浪、兩個浪……[w]不對，這個我已經有了！[p]
#captain
${UserName}，牠在收集海浪。[w][r]追上牠，就有了一輩子的<color=#c23a1c>夥伴</color>。[p]
