// After the first shell.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Bienvenue à bord ! [w]Ton équipage compte une tête de plus.[p]
Chaque jour, un coquillage est gratuit. [r]Celui d'aujourd'hui attendra ton retour.[p]
