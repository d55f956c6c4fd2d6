// Smoke over the water: a feast has begun.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_new id=otter name="Loutre à l'Ancre" src=Prefabs/StoryTeller/Actors/anchor_otter]
[global_ui_hide]
[interrupt_action]
:[world_camera ids=eventPosition time=0.8]
[chara_show id=otter pos=right face=surprised]
#otter
De la fumée ! [w]Non, attendez. [r]De la fumée qui sent la <color=#c23a1c>citrouille grillée</color> ![p]
[chara_show id=captain pos=left face=happy]
#captain
La <color=#c23a1c>Fête des Fours</color> a commencé.[p]
Dès la Colline de Braise, chaque expédition rapporte des citrouilles, et les <color=#c23a1c>expéditions à pièces</color> en rapportent le plus. Qui en trouve a sa place à table.[p]
[world_camera_to_default][global_ui_show]
