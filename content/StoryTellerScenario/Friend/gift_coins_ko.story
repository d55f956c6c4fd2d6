// A friend brings coins.
[chara_new id=captain name="${ShipName}"]
#captain
어이, ${UserName}! [w]지난번 짐이 냄새에 비해 비싸게 팔렸어. 자, <color=#c23a1c>네 몫</color>이야.[p]
