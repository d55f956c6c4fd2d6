// He writes the weather off Kiln Strand.
[chara_new id=person name="墨の書記" src=Prefabs/StoryTeller/Actors/ink_scribe]
[global_ui_hide]
[chara_show id=person pos=left]
#person
しっ。[w][r]いま<color=#c23a1c>あしたの天気</color>を書いているところです。[p]
「晴れ、ときどき、かぼちゃ」……。[w]祭りの週は、いつもこうなりますね。[p]
[select_option text="雨にしてみて" label=rain][select_option text="そのままで" label=sun][select_show]
*rain
[chara_mod id=person face=surprised]
だめです！[w][r]<color=#c23a1c>先週ためして</color>、まだ靴下がかわきません。[p]
[jump label=end]
*sun
[chara_mod id=person face=happy]
よい読者ですね。[w]帆には、追い風をひとつ足しておきましょう。[p]
*end
[global_ui_show]
