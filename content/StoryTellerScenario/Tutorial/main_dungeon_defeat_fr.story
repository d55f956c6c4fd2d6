// The first defeat: the window behind leads to the training.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
Un combat perdu fait partie du voyage. [w]La mer sera encore là demain.[p]
Entraînons l'équipage avant de réessayer.[p]
