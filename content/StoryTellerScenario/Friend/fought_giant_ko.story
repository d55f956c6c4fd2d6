// Of a friend who has fought the giant.
[chara_new id=captain name="${ShipName}"]
#captain
<color=#c23a1c>거대한 녀석</color>한테 갔다 왔어. [w][r]잃은 건 수염 반쪽뿐이야.[p]
나머지는 네 동료들에게 달렸어![p]
