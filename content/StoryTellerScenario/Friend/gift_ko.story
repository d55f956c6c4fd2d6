// A friend brings something.
[chara_new id=captain name="${ShipName}"]
#captain
마침 잘 만났다, ${UserName}! [w]그물에 뭐가 걸렸는데, 틀림없이 <color=#c23a1c>네 거</color>야.[p]
