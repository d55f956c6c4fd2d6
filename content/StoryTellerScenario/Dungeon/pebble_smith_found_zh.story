// He comes aboard with his hammer.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_new id=smith name="卵石鐵匠"]
[global_ui_hide]
#smith
你們敲了三下！[w]從來沒有人敲三下的。[p]
[chara_show id=captain pos=left face=happy]
#captain
${UserName}，他已經把行李打包好了。[w]而且他堅持要我們帶點<color=#c23a1c>東西</color>上路。[p]
[global_ui_show]
