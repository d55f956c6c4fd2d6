// The empty team needs a leader.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Et si ${CharacterName} devenait <color=#c23a1c>chef</color> ?[p]
Glisse la carte sur la place du milieu.[p]
