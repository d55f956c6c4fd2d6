// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="종 선장"]
[chara_new id=other name="잿불 여우"]
#other
동료? 내가? 그런 거 하나도 필요 없어! [r][w]...아, 안 돼, 내 꼬리.[p]
#captain
거짓말하면 불이 꺼지거든. [w]쫓아가, ${UserName}! 쟤는 우리 <color=#c23a1c>동료</color>가 되고 싶은 거야.[p]
