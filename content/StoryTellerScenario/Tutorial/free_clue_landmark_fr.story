// Landmarks tell where to search.
[chara_new id=captain name="Capitaine à Cloche"]
:[world_camera ids=landmark time=0.8]
#captain
Voilà un <color=#c23a1c>point de repère</color>. [w]On dit qu'il se passe de drôles de choses autour.[p]
Approchons-nous.[p]
