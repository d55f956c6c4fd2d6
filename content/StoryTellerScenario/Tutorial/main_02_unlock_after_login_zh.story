// The first island is done.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[bg_new id=place src=Art/bg_deck]
:[bg_show id=place duration=0.5]:[chara_show id=captain duration=0.3]
[chara_mod id=captain face=happy][chara_anim id=captain name=jump]
#captain
我們辦到了！[w]${UserName}，整個海灣都在談論你。[p]
[chara_mod id=captain face=normal]
讓我帶你看看船上有些什麼。[p]
[message_hide][chara_hide id=captain]:[bg_hide duration=0.5]
