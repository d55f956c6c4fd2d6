// Of a friend who has finished an ornament.
[chara_new id=captain name="${ShipName}"]
#captain
봐, ${UserName}! [w][r]내 <color=#c23a1c>${OrnamentName}</color>, 더는 반짝일 수 없을 만큼 닦았어.[p]
자세히 보면 내일 날씨가 보여.[p]
