// The clues on the plan are lit.
[chara_new id=captain name="Bell Captain"]
#captain
See here, ${UserName}: [w]the <color=#c23a1c>clues that led us</color> to this place.[p]
The chart never forgets the way we came.[p]
