// Of a friend who has won a duel.
[chara_new id=captain name="${ShipName}"]
#captain
<color=#c23a1c>決闘</color>で勝ったんだ、${UserName}！[w]相手のカモメまで拍手してくれたよ。[p]
きみの番がきたら、わたしも見に行くからな。[p]
