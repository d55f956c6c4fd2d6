// The first ornament stands.
[chara_new id=captain name="종 선장"]
#captain
정말 잘 어울린다![p]
팀은 언제든 여기서 바꿀 수 있어.[p]
