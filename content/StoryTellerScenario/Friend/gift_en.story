// A friend brings something.
[chara_new id=captain name="${ShipName}"]
#captain
Just whom I was looking for, ${UserName}! [w]Something got into my net that must be <color=#c23a1c>yours</color>.[p]
