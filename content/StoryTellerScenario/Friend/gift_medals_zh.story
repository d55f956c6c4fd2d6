// A friend brings medals.
[chara_new id=captain name="${ShipName}"]
#captain
${UserName}，我整理了船艙。[w]床底下居然有<color=#c23a1c>獎章</color>！你比我更用得上。[p]
