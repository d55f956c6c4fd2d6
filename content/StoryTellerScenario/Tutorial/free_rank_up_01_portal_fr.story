// Somebody can raise a rank for the first time.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Les trois nouveaux sont de la même espèce. [w]Tes vieux amis restent comme ils sont.[p]
Ensemble, ils peuvent hisser l'un d'eux à un <color=#c23a1c>rang</color> plus élevé. Va voir « Monter de rang » ![p]
