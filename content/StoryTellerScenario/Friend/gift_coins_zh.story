// A friend brings coins.
[chara_new id=captain name="${ShipName}"]
#captain
喂，${UserName}！[w]上一趟的貨聞起來不怎麼樣，賣得倒不錯。這是<color=#c23a1c>你的那一份</color>。[p]
