// A friend brings medals.
[chara_new id=captain name="${ShipName}"]
#captain
I have tidied my cabin, ${UserName}. [w]Look what lay under the bunk: <color=#c23a1c>medals</color>! You have more use for them.[p]
