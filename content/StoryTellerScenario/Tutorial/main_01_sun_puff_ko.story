// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="종 선장"]
[chara_new id=other name="햇살 뭉치"]
#other
햇살 한 조각 필요한 사람? [r][w]딱 하나 가지고 다녀.[p]
#captain
어쩜 이렇게 따뜻할까! [w]그런데 늘 뛰어다녀. 따라잡으면 우리 <color=#c23a1c>동료</color>야, ${UserName}.[p]
