// Something has appeared on the map by itself.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=surprised]
#captain
Tiens, ${UserName} ! La carte a des [w]<color=#c23a1c>démangeaisons</color>.[p]
De temps en temps, un endroit que personne n'a dessiné y surgit. [r]En route avant qu'il ne change d'avis ![p]
