// He drums for the duels, between the giant and the feast.
[chara_new id=person name="錫鼓手" src=Prefabs/StoryTeller/Actors/tin_drummer]
[global_ui_hide]
[chara_show id=person pos=left]
#person
咚噠噠咚！[w]這裡是<color=#c23a1c>決鬥場</color>。[r]到處都是水，跌倒也不痛。[p]
[select_option text="在這裡要怎麼打？" label=how][select_option text="可以敲小聲一點嗎？" label=softly][select_show]
*how
點左邊的<color=#c23a1c>「決鬥」</color>。[w][r]對手是那邊的船長，打鼓的是我。[p]
[jump label=end]
*softly
我這已經是<size=30>悄悄話</size>了。[w]咚。[p]
*end
[global_ui_show]
