// The second choice of clues.
[chara_new id=captain name="종 선장"]
#captain
지난번보다 단서가 많네. [w]표시가 많을수록 <color=#c23a1c>더 좋은</color> 곳으로 이어져.[p]
가운데 이건 어때?[p]
