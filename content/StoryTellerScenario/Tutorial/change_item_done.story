// The first ornament stands.
[chara_new id=captain name=鈴の船長]
#captain
よく似合っています！[p]
編成は、いつでもここで変えられますよ。[p]
