// The panel with all teams is open for the first time.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Un bon capitaine a plus d'une <color=#c23a1c>équipe</color>.[p]
L'une des nôtres est encore vide. [w]Faisons monter quelqu'un.[p]
