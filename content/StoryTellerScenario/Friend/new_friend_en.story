// Of a friend who has met somebody new.
[chara_new id=captain name="${ShipName}"]
#captain
<color=#c23a1c>${CharacterName}</color> has come aboard. [w]And sleeps in the best hammock already.[p]
That is one more page in my book.[p]
