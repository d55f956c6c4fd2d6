// The way to the island is covered.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Un <color=#c23a1c>nuage</color> barre notre chemin. [w]On peut le chasser d'un souffle, mais seulement d'en dessous.[p]
