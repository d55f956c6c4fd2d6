// The shells have opened.
[chara_new id=captain name="Capitaine à Cloche" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
La marée a laissé des <color=#c23a1c>coquillages</color> sur la plage ! [w]Dans l'un d'eux, quelqu'un fredonne.[p]
Viens, allons voir qui c'est.[p]
