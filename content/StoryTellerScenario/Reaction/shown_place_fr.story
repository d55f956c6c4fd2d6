// Another captain shows a place.
[chara_new id=captain name="${ShipName}"]
#captain
J'ai trouvé un endroit qui n'est sur aucune carte : [w]<color=#c23a1c>${DungeonName}</color>. [r]Viens ![p]
