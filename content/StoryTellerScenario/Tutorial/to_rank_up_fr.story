// Before an island that asks for more.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
Attention ! [w]Ceux qui vivent là sont plus forts que nous.[p]
Trois nouveaux amis veulent aider. [r]Avec un peu d'<color=#c23a1c>entraînement</color>, vous y arriverez.[p]
