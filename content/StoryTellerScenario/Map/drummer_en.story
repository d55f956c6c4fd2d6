// He drums for the duels, between the giant and the feast.
[chara_new id=person name="Tin Drummer" src=Prefabs/StoryTeller/Actors/tin_drummer]
[global_ui_hide]
[chara_show id=person pos=left]
#person
Ra-ta-tam! [w]This is the <color=#c23a1c>duelling ground</color>. [r]It is all water, so nobody falls hard.[p]
[select_option text="How do I fight here?" label=how][select_option text="Could you drum more softly?" label=softly][select_show]
*how
Touch <color=#c23a1c>Duels</color>, on your left. [w]Another captain brings the crew, and I bring the noise.[p]
[jump label=end]
*softly
This is me <size=30>whispering</size>. [w]Tam.[p]
*end
[global_ui_show]
