// Another survey that leads to a clue.
[chara_new id=captain name="Bell Captain"]
#captain
There will be a better clue this time. [w]My nose says so.[p]
It takes no stamina. [r]Let us set out![p]
