// The clues on the plan are lit.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Regarde ici, ${UserName} : [w]les <color=#c23a1c>indices qui nous ont menés</color> là.[p]
La carte n'oublie jamais le chemin parcouru.[p]
