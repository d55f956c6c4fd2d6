// The new leader has brought a board.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Chaque chef apporte son île ![p]
Il y a aussi de la place pour des <color=#c23a1c>bibelots</color>. [w]Ils rendent toute l'équipe plus forte.[p]
