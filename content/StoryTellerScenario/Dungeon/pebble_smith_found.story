// 槌をかついで、船にやってくる。
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_new id=smith name=小石の鍛冶屋]
[global_ui_hide]
#smith
三つたたいてくれたな！[w][r]三つたたく客は、はじめてだ。[p]
[chara_show id=captain pos=left face=happy]
#captain
${UserName}さん、もう荷づくりがすんでいますよ。[w]道中の足しに、<color=#c23a1c>おみやげ</color>もくれるそうです。[p]
[global_ui_show]
