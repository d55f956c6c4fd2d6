// Hammering is heard on the open sea.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[global_ui_hide]
:[world_camera ids=dungeon time=0.8]
[chara_show id=captain pos=left]
#captain
Écoute ! [w]<color=#c23a1c>Là-bas</color>, quelqu'un martèle. [r]Trois coups, une pause. Trois coups, une pause.[p]
[chara_mod id=captain face=happy]
Ça ne peut être qu'un forgeron. Répondons-lui : trois coups ![p]
[world_camera_to_default][global_ui_show]
