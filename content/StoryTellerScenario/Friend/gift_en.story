// A friend brings something.
[chara_new id=captain name="${ShipName}"]
#captain
Just whom I was looking for, ${UserName}! [w]<color=#c23a1c>Share Tickets</color> got into my net. They must be yours.[p]
