// Of a friend who has won a duel.
[chara_new id=captain name="${ShipName}"]
#captain
${UserName}, <color=#c23a1c>결투</color>에서 이겼어! [w]상대 선장의 갈매기까지 박수를 쳤다니까.[p]
네 차례가 되면 맨 앞줄에 앉을게.[p]
