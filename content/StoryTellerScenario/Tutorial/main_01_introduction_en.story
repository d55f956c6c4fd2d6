// The first words on the sea.
[chara_new id=captain name="Bell Captain"]
#captain
Ahoy, ${UserName}! [w]This is Lantern Cove, as far as anybody has charted it.[p]
Clouds lie on everything else. [r]Islands wait below them, and friends we have yet to meet.[p]
See that <color=#c23a1c>island</color> over there? [w]Tap it, and we will begin.[p]
