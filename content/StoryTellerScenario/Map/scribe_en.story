// He writes the weather off Kiln Strand.
[chara_new id=person name="Ink Scribe" src=Prefabs/StoryTeller/Actors/ink_scribe]
[global_ui_hide]
[chara_show id=person pos=left]
#person
Hush. [w]I am writing <color=#c23a1c>tomorrow's weather</color>.[p]
"Sunny, with pumpkins here and there" ... [w]It always comes out like this in the week of the feast.[p]
[select_option text="Try some rain" label=rain][select_option text="Leave it as it is" label=sun][select_show]
*rain
[chara_mod id=person face=surprised]
Never! [w]I <color=#c23a1c>did that last week</color>, and my socks are still wet.[p]
[jump label=end]
*sun
[chara_mod id=person face=happy]
What a reader! [w]I shall add a little wind for your sails.[p]
*end
[global_ui_show]
