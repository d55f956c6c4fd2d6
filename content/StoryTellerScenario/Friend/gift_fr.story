// A friend brings something.
[chara_new id=captain name="${ShipName}"]
#captain
Tu tombes bien, ${UserName} ! [w]Il y a dans mon filet quelque chose qui doit être <color=#c23a1c>à toi</color>.[p]
