// The player looks for work on the open sea too early.
[chara_new id=captain name="Bell Captain"]
#captain
The open sea can wait. [r]First tap one of those <color=#c23a1c>three</color>![p]
