// Before an island that asks for more.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
気をつけて！[w]あそこのぬしは、わたしたちより強いようです。[p]
力を貸したいという仲間が三人来ました。[r]<color=#c23a1c>特訓</color>をすれば、きっと勝てます。[p]
