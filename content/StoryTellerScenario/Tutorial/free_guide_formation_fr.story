// Teams have opened.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
Nous ne tenons plus dans une barque. [w]Il faut dire qui descend à terre.[p]
Ton <color=#c23a1c>équipe</color> est sur le pont. [r]Allons-y, et fais-y glisser notre dernier venu ![p]
