// Ornaments, and a second team.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
船倉で、飾りを見つけました。[w]編成のみんなが強くなります。[p]
もうひとつ<color=#c23a1c>編成</color>も作れますよ。[r]さっそく行きましょう！[p]
