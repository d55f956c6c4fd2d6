// How a level is won.
[chara_new id=captain name="종 선장"]
#captain
먼저 누구를 훈련할지 골라.[p]
손이 카드를 가리킬 거야. <color=#c23a1c>큰 동그라미</color>로 끌고, 그다음 짚 기사를 작은 동그라미로 끌어 봐. [r]나머지는 잠깐 기다려.[p]
