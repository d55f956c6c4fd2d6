// How a level is won.
[chara_new id=captain name=鈴の船長]
#captain
だれを鍛えるか、まず選びましょう。[p]
仲間を<color=#c23a1c>大きな輪</color>まで引っぱって、そのあと、わら騎士を小さな輪へ置いてください。[p]
