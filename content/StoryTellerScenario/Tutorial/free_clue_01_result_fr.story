// The first clue.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Regarde, il est resté quelque chose par terre. [w]Un <color=#c23a1c>indice</color> ![p]
Suis-le, et le prochain endroit apparaît sur la carte. [r]Choisis-en un.[p]
