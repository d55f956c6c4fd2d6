// Of a friend who has won a duel.
[chara_new id=captain name="${ShipName}"]
#captain
I have won a <color=#c23a1c>duel</color>, ${UserName}! [w]Even the other captain's gull clapped.[p]
When it is your turn, I shall sit in the first row.[p]
