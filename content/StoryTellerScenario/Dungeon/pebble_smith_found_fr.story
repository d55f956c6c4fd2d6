// He comes aboard with his hammer.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_new id=smith name="Forgeron de Galets"]
[global_ui_hide]
#smith
Vous avez frappé trois fois ! [w]Personne ne frappe jamais trois fois.[p]
[chara_show id=captain pos=left face=happy]
#captain
Son sac est déjà prêt, ${UserName}. [w]Et il tient à ce qu'on emporte <color=#c23a1c>quelque chose</color> pour la route.[p]
[global_ui_show]
