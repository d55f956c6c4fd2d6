// The player looks for work on the open sea too early.
[chara_new id=captain name="Bell Captain"]
#captain
There will be time to search the open sea. [r]First things first, ${UserName}![p]
