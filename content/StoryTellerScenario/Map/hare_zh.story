// He waits below the Veil Peaks for the snow to melt.
[chara_new id=person name="苔蘚兔" src=Prefabs/StoryTeller/Actors/moss_hare]
[global_ui_hide]
[chara_show id=person pos=left]
#person
[chara_mod id=person face=surprised]
好、好冷……[w]你有看到<color=#c23a1c>春天</color>嗎？[r]我們約在這裡見面。[p]
[select_option text="它在路上了" label=soon][select_option text="我的圍巾給你" label=scarf][select_show]
*soon
[chara_mod id=person face=happy]
去年他們也是這樣說！[w]好吧，我再等一會兒。[p]
[jump label=end]
*scarf
[chara_mod id=person face=happy]
喔！[w]那我告訴你一個祕密。[r]<color=#c23a1c>強大的守護者</color>偶爾會留下寶物。[p]
*end
[global_ui_show]
