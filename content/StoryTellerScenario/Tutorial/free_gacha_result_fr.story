// After the first shell.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Bienvenue à bord ! [w]Ton équipage compte une tête de plus.[p]
Chaque marée apporte des coquillages. [r]Reviens voir demain.[p]
