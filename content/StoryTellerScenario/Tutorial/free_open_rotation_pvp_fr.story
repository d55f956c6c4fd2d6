// Duels have opened.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
D'autres capitaines ont entendu parler de toi, ${UserName}. [w]Ils demandent un <color=#c23a1c>duel</color>.[p]
Un duel amical, disent-ils. [r]Le bouton est à ta gauche, quand tu veux.[p]
