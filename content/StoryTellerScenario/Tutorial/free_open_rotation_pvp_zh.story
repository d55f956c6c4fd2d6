// Duels have opened.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
${UserName}，其他船長聽說你了。[w]他們想和你<color=#c23a1c>決鬥</color>。[p]
他們說是友誼賽。[r]按鈕在你的左手邊，隨時都可以。[p]
