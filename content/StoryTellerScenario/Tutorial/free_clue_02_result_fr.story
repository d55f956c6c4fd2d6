// The second choice of clues.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Il y a plus d'indices que la dernière fois. [w]Plus un indice a de marques, <color=#c23a1c>meilleur</color> est ce qui attend au bout.[p]
Et si on prenait celui du milieu ?[p]
