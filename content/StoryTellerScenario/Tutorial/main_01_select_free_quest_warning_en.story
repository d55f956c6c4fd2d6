// The player taps the open sea, or the captain, too early.
[chara_new id=captain name="Bell Captain"]
#captain
All in good time! [r]First tap one of those <color=#c23a1c>three</color>![p]
