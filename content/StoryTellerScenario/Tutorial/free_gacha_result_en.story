// After the first shell.
[chara_new id=captain name="Bell Captain"]
#captain
Welcome aboard! [w]One more for your crew.[p]
One shell a day costs nothing. [r]Today's will wait until you come back.[p]
