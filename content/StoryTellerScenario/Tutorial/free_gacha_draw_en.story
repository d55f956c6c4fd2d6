// Before the first shell.
[chara_new id=captain name="Bell Captain"]
#captain
When the tide goes out, it leaves big shells behind. [w]Put your ear to one.[p]
Somebody waits in there! [r]Open it.[p]
