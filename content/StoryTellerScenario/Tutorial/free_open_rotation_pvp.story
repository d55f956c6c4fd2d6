// Duels have opened.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
ほかの船長たちが、${UserName}さんのうわさを聞いたようです。[w]<color=#c23a1c>決闘</color>をもうしこまれました。[p]
もちろん、なかよくです。[r]いつでもボタンからどうぞ。[p]
