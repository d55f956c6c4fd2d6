// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="Capitaine à Cloche"]
[chara_new id=other name="Ourson des Marées"]
#other
Une vague, deux vagues… [w]non, celle-là, je l'ai déjà ![p]
#captain
Il collectionne les vagues, ${UserName}. [w]Qui le rattrape a un <color=#c23a1c>ami</color> pour la vie.[p]
