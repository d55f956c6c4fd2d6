// Of a friend who has reached another water.
[chara_new id=captain name="${ShipName}"]
#captain
I have been as far as <color=#c23a1c>${AreaName}</color>, ${UserName}. [w]The water has another colour there, and no fish knew me.[p]
