// Something has appeared on the map by itself.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=surprised]
#captain
おや、${UserName}さん。海図が[w][r]<color=#c23a1c>むずむず</color>していますよ。[p]
ときどき、知らない場所がひょっこり顔を出すんです。[r]ひっこむ前に、船を出しましょう！[p]
