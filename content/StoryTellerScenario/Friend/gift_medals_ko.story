// A friend brings medals.
[chara_new id=captain name="${ShipName}"]
#captain
선실을 치웠는데 말이야, ${UserName}. [w]침대 밑에서 <color=#c23a1c>메달</color>이 나왔어! 너한테 더 쓸모가 있을 거야.[p]
