// Ornaments, and a second team.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
J'ai trouvé dans la cale de quoi décorer le pont. [w]Toute l'équipe en devient plus forte.[p]
Et il y a de la place pour une autre <color=#c23a1c>équipe</color>. [r]Remplissons-la ![p]
