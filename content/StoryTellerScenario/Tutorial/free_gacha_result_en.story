// After the first shell.
[chara_new id=captain name="Bell Captain"]
#captain
Welcome aboard! [w]One more for your crew.[p]
Shells come with every tide. [r]Look again tomorrow.[p]
