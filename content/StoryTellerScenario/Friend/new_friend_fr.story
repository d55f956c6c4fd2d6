// Of a friend who has met somebody new.
[chara_new id=captain name="${ShipName}"]
#captain
<color=#c23a1c>${CharacterName}</color> est à bord. [w]Et dort déjà dans le meilleur hamac.[p]
Ça fait une page de plus dans mon livre.[p]
