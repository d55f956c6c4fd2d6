// Every Sunday.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[global_ui_hide]
[chara_show id=captain pos=left face=happy]
#captain
C'est <color=#c23a1c>jour de marché</color> dans l'Anse aux Lanternes, ${UserName}. [w]Tout le port sent l'orange.[p]
[global_ui_show]
