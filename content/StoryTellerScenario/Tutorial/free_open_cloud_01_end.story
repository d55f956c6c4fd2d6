// The first cloud has been opened.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
青空です！[w]海図もこんなに広がりました。[p]
どの雲にも、何かがかくれています。[r]どんどん晴らしましょう、${UserName}さん。[p]
