// From now on everything is open.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
おっと、メニューの前に立っていました。わたしがどいたら、そこから仲間の<color=#c23a1c>特訓</color>や<color=#c23a1c>お店</color>へ行けます。[w]島を調べるたびに、できることが増えます。[p]
海図はあなたのもの、${UserName}さん。[r]さあ、どこへ行きましょう？[p]
