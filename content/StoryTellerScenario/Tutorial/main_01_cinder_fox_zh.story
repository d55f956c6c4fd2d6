// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="搖鐘船長"]
[chara_new id=other name="灰燼狐"]
#other
夥伴？我？我才不需要！[r][w]……糟糕，我的尾巴。[p]
#captain
牠一說謊，火就會熄掉。[w]${UserName}，快追！那孩子想當我們的<color=#c23a1c>夥伴</color>。[p]
