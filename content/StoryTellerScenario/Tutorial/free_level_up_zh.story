// How a level is won.
[chara_new id=captain name="搖鐘船長"]
#captain
先選要訓練誰。[p]
手會指著卡片：把它拖到<color=#c23a1c>大圓圈</color>上，[r]再把稻草騎士拖到小圓圈上。[r]其他人先等一下。[p]
