// How a level is won.
[chara_new id=captain name=鈴の船長]
#captain
だれをきたえるか、まず選びましょう。[p]
手がさすカードを<color=#c23a1c>大きな輪</color>へ引っぱって、[r]わらの騎士を小さな輪へ置いてください。[r]ほかの仲間は、そのあいだ待っています。[p]
