// The player taps an island too early.
[chara_new id=captain name="Bell Captain"]
#captain
That island can wait a little. [r]First let us catch one of those <color=#c23a1c>three</color>![p]
