// Smoke over the water: a feast has begun.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_new id=otter name="Anchor Otter" src=Prefabs/StoryTeller/Actors/anchor_otter]
[global_ui_hide]
[interrupt_action]
:[world_camera ids=eventPosition time=0.8]
[chara_show id=otter pos=right face=surprised]
#otter
Smoke! [w]No, wait. [r]Smoke that smells of <color=#c23a1c>roasted pumpkins</color>![p]
[chara_show id=captain pos=left face=happy]
#captain
The <color=#c23a1c>Feast at the Kilns</color> has begun.[p]
From Ember Hill on, every survey brings some pumpkins, and <color=#c23a1c>surveys for coins</color> bring the most. Whoever finds some has a place at the table.[p]
[world_camera_to_default][global_ui_show]
