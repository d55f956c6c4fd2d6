// He mends nets between the first two islands.
[chara_new id=person name="船錨水獺" src=Prefabs/StoryTeller/Actors/anchor_otter]
[global_ui_hide]
[chara_show id=person pos=left]
#person
嘿，${UserName}。[w]我在補網子。[r]不是用來抓魚的，是用來抓<color=#c23a1c>午覺</color>的。[p]
[select_option text="你知道什麼有用的事嗎？" label=advice][select_option text="好好睡" label=sleep][select_show]
*advice
把每件擺飾放到<color=#c23a1c>相同顏色</color>的位置。[w]這樣大家會更努力。[p]
[jump label=end]
*sleep
[chara_mod id=person face=happy]
啊，終於有人懂。[w]我的錨分你一半。[p]
*end
[global_ui_show]
