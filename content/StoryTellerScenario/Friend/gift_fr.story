// A friend brings something.
[chara_new id=captain name="${ShipName}"]
#captain
Tu tombes bien, ${UserName} ! [w]Il y a dans mon filet des <color=#c23a1c>tickets de partage</color> qui doivent être à toi.[p]
