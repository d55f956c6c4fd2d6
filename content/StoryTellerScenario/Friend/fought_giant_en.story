// Of a friend who has fought the giant.
[chara_new id=captain name="${ShipName}"]
#captain
I have been at the <color=#c23a1c>giant</color>. [w]It cost me nothing but half a beard.[p]
The rest is up to your crew![p]
