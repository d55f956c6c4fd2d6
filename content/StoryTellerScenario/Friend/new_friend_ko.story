// Of a friend who has met somebody new.
[chara_new id=captain name="${ShipName}"]
#captain
<color=#c23a1c>${CharacterName}</color>, 우리 배에 탔어. [w]벌써 제일 좋은 해먹에서 자고 있어.[p]
내 책이 한 쪽 늘었어.[p]
