// Another captain has found a giant.
[chara_new id=captain name="${ShipName}"]
#captain
<color=#c23a1c>${DungeonName}</color>, juste là-bas ! [w]Personne n'en vient à bout tout seul. [r]Donne-moi un coup de main ![p]
