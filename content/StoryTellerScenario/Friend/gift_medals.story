// A friend brings medals.
[chara_new id=captain name="${ShipName}"]
#captain
${UserName}、船室を片づけたらこれが出てきたよ。[w]<color=#c23a1c>調査メダル</color>は、調査する人が持つものさ。[p]
