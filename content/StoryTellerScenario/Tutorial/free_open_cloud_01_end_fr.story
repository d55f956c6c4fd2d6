// The first cloud has been opened.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
Du ciel bleu ! [w]Et la carte a bien grandi.[p]
Chaque nuage cache quelque chose, ${UserName}. [r]Ouvres-en autant que tu veux.[p]
