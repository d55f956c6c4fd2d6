// The first clue.
[chara_new id=captain name="Bell Captain"]
#captain
Look, something was left on the ground. [w]A <color=#c23a1c>clue</color>![p]
Follow it, and the next place shows on the chart. [r]Choose one.[p]
