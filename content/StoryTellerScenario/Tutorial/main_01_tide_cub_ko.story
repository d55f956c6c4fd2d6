// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="종 선장"]
[chara_new id=other name="밀물 아기곰"]
#other
파도 하나, 파도 둘... [w]아냐, 저건 벌써 있어![p]
#captain
파도를 모으는 애야, ${UserName}. [w]따라잡으면 평생 <color=#c23a1c>동료</color>가 돼 줄 거야.[p]
