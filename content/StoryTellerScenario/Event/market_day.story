// 日曜日ごとに。
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[global_ui_hide]
[chara_show id=captain pos=left face=happy]
#captain
${UserName}さん、今日は灯りの浦の<color=#c23a1c>市の日</color>です。[w]港じゅうがオレンジのにおいですよ。[p]
[global_ui_show]
