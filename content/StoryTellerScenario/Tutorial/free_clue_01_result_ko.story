// The first clue.
[chara_new id=captain name="종 선장"]
#captain
봐, 땅에 뭔가 남아 있어. [w]<color=#c23a1c>단서</color>야![p]
따라가면 다음 장소가 해도에 나타나. [r]하나 골라 봐.[p]
