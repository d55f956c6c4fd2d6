// The first level is won.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
お見事！見違えるほど強くなりました。[p]
わらはまたいくらでも見つかります。好きなときに、来てくださいね。[p]
