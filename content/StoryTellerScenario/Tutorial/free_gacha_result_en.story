// After the first shell.
[chara_new id=captain name="Bell Captain"]
#captain
Welcome aboard! [w]One more for your crew.[p]
One shell a day costs nothing. [r]Today's is still waiting for you![p]
