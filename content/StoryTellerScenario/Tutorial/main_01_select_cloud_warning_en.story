// The player taps a cloud that the lesson is not about.
[chara_new id=captain name="Bell Captain"]
#captain
Not that cloud. [r]Let us open the one with the hand on it first.[p]
