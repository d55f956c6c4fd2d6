// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="Capitaine à Cloche"]
[chara_new id=other name="Boule de Soleil"]
#other
Quelqu'un veut un coin de soleil ? [r][w]Je n'en ai qu'un sur moi.[p]
#captain
Quelle petite chose toute chaude ! [w]Mais ça court sans arrêt. Rattrape-la, ${UserName}, et nous aurons une <color=#c23a1c>amie</color>.[p]
