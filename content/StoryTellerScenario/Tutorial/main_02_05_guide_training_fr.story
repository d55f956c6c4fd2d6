// Somebody comes to the training ground for the first time.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
Voici le <color=#c23a1c>terrain d'entraînement</color>.[p]
Tes compagnons progressent à chaque voyage, mais ici, ça va bien plus vite.[p]
Un chevalier de paille est venu aider. Commençons par « Niveaux » ![p]
