// He mends nets between the first two islands.
[chara_new id=person name="船錨水獺" src=Prefabs/StoryTeller/Actors/anchor_otter]
[global_ui_hide]
[chara_show id=person pos=left]
#person
嘿，${UserName}。[w]我在補網子。[r]不是為了捕魚，是為了<color=#c23a1c>補眠</color>。[p]
[select_option text="有什麼訣竅嗎？" label=advice][select_option text="好好睡" label=sleep][select_show]
*advice
把每件擺飾放到<color=#c23a1c>相同顏色</color>的位置。[w][r]這樣大家會更努力。[p]
[jump label=end]
*sleep
[chara_mod id=person face=happy]
啊，終於有人懂。[w]我的錨分你一半。[p]
*end
[global_ui_show]
