// Teams have opened.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
Nous ne tenons plus dans une barque. [w]Il faut dire qui descend à terre.[p]
Ton <color=#c23a1c>équipe</color> est sur le pont. [r]Viens, et glisse notre dernier venu à sa place ![p]
