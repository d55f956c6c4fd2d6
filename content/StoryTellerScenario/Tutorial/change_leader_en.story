// The empty team needs a leader.
[chara_new id=captain name="Bell Captain"]
#captain
Shall ${CharacterName} be the <color=#c23a1c>leader</color>?[p]
Drag the card to the place in the middle.[p]
