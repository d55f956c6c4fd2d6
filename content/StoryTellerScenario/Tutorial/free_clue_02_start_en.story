// A clue has become a place.
[chara_new id=captain name="Bell Captain"]
#captain
Remember that clue? [w]It led somewhere![p]
Look, a new place on the chart. [r]Tap it.[p]
