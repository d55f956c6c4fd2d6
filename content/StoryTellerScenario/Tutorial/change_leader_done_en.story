// The new leader has brought a board.
[chara_new id=captain name="Bell Captain"]
#captain
Every leader brings an island along![p]
There is room for <color=#c23a1c>ornaments</color>, too. [w]They make the whole team stronger.[p]
