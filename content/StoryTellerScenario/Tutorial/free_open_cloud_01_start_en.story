// The way to the island is covered.
[chara_new id=captain name="Bell Captain"]
#captain
A <color=#c23a1c>cloud</color> lies on our way. [w]We can blow it off, but only from below.[p]
