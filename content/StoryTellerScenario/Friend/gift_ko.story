// A friend brings something.
[chara_new id=captain name="${ShipName}"]
#captain
마침 잘 만났다, ${UserName}! [w]그물에 <color=#c23a1c>공유 티켓</color>이 걸렸는데, 틀림없이 네 거야.[p]
