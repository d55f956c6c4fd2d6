// Before the first shell.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Quand la mer se retire, elle laisse de gros coquillages. [w]Colles-y l'oreille.[p]
Il y a quelqu'un dedans ! [r]Ouvre.[p]
