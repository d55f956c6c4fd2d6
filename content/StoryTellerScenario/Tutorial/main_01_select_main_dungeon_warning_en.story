// The player taps an island too early.
[chara_new id=captain name="Bell Captain"]
#captain
That island can wait a little. [r]Somebody else needs us first![p]
