// The first rank is won.
[chara_new id=captain name="Bell Captain"]
#captain
With a new rank the highest level rises, too.[p]
Come back when you have found more of the same kind.[p]
