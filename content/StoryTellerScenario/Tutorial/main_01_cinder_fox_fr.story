// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="Capitaine à Cloche"]
[chara_new id=other name="Renard de Cendre"]
#other
Des amis ? Moi ? Je n'ai besoin de personne ! [r][w]… Oh non, ma queue.[p]
#captain
Son feu s'éteint dès qu'il ment. [w]Suis-le, ${UserName} ! Celui-là veut être notre <color=#c23a1c>ami</color>.[p]
