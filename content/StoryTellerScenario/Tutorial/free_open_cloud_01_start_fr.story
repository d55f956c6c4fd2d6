// Before the next island: one cloud is worth a look.
[chara_new id=captain name="Capitaine à Cloche"]
:[world_camera ids=tutorial_cloud time=0.8]
#captain
Ce <color=#c23a1c>nuage</color> cache quelque chose. [w]On peut le chasser d'un souffle, mais seulement d'en dessous.[p]
[world_camera_to_default]
