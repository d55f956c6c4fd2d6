// The first survey below a cloud.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Cet endroit est <color=#c23a1c>sous un nuage</color>. [w]Aucune carte ne le montre encore.[p]
Explore-le, et le nuage se lève. [r]Cette fois, ça ne prend pas d'énergie du tout ![p]
