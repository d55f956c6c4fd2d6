// The first ornament stands.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Comme ça leur va bien ![p]
Ici, tu peux changer tes équipes quand tu veux.[p]
