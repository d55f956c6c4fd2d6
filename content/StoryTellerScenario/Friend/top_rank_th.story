// Of a friend whose companion has reached the highest rank.
[chara_new id=captain name="${ShipName}"]
#captain
ฟังนะ ${UserName}! [w]<color=#c23a1c>${CharacterName}</color>ของฉันขึ้นถึงขั้นสูงสุดแล้ว[p]
