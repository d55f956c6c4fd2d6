// The very first survey begins.
[chara_new id=captain name="종 선장"]
#captain
이건 조사 계획이야, ${UserName}. [w][r]누가 기다리는지 적혀 있어.[p]
이제 닻만 올리면 돼. [r]<color=#c23a1c>출발</color>해, 우리가 바로 뒤에 있을게![p]
