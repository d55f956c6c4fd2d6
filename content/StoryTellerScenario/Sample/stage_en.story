// Everything that a story can do, one thing after the other.

// Who and what is needed. What is named here is loaded before the curtain rises.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_new id=otter name="Anchor Otter" src=Prefabs/StoryTeller/Actors/anchor_otter]
[bg_new id=stage src=Art/bg_story][bg_new id=strand src=Art/bg_strand]
[image_new id=chest src=Art/chest]
[bgm_new id=song src=Audio/BGM/bgm_story_01][sound_new id=bell src=present]
[ambient_new id=waves src=tutorial_wave][voice_new id=ahoy src=ahoy]
[movie_new id=voyage src=Data/Film/first_voyage]

// A macro is written once, and played wherever it is called.
[macro name=both_jump]
[chara_anim id=captain name=jump]:[chara_anim id=otter name=jump]
[endmacro]

[set_fadecolor color=#16315e][fadeout duration=0]
[bg_show id=stage duration=0][bgm_play id=song][ambient_play id=waves]
:[fadein duration=0.6]

:[chara_show id=captain pos=left duration=0.3]
#captain
Ahoy, ${UserName}! [w]This is the <color=#c23a1c>stage</color> on which stories are told.[p]
[chara_show id=otter pos=far_right face=happy]:[chara_move id=otter pos=right duration=0.6]
#otter
And I am <em=dot>everybody else</em>![l][r]Look what I can do.[p]
[chara_anim_play id=otter name=dance][chara_emo_play id=otter icon=music]
#captain
He <i>dances</i>. [w]He has been at it <b>all day</b>.[p]
[chara_anim_stop id=otter][chara_emo_stop id=otter]
[chara_mod id=captain face=surprised]:[chara_emo id=captain icon=surprise]:[chara_shake id=captain]
:[chara_rotate id=otter rotate=-12]:[chara_scale id=otter scale=1.25 duration=0.3]
#otter
Larger! [w]<size=64>Larger!</size>[p]
[chara_scale id=otter scale=1][chara_rotate id=otter]
[chara_eff id=otter name=wave][chara_eff_play id=otter name=wave]
#otter
Under water I look like this.[p]
[chara_eff_stop id=otter][chara_eff id=otter name=none]
[_macrostart name=both_jump]

// The camera, the window and the letters
:[camera_anim name=nearer]:[camera_shake][camera_anim_play name=sway]
#captain highlight=captain,otter
The ship rolls, and both of us stand in the light.[p]
:[camera_anim_stop]:[camera_move x=50 duration=0.3]:[camera_move x=0 duration=0.3]
[font color=#2b6cb4 bold][message_speed rate=2]
#captain
These letters are blue, and quick.[p]
[font_reset][message_speed][message_anim_play name=tremble]
Brr, it is cold up here.[p]
:[message_anim_stop]:[message_anim name=jump]:[message_shake]
:[message_hide][wait duration=0.3]:[message_show]
[change_message_view num=1]
#
Somewhere above, a voice is heard: <ruby=a very small bell>Ding.</ruby>[p]
[change_message_view][voice_play id=ahoy][sound_play id=bell]

// Pictures and covers
:[image_show id=chest y=0.3 duration=0.3]
#otter
A chest! [w]I will put it over there.[p]
:[image_move id=chest x=0.5 y=0.5]:[image_hide id=chest]
[fadeout target=graphics color=black duration=0.3]
#captain
Who turned off the sun?[p]
[fadein target=graphics]
[screen_eff type=none]

// What the player says, and what is remembered of it
*ask
[eval exp="asked = 1"]
#captain
How shall we go on?[w]
[select_option text="With a film!" label=film][select_option text="With a song!" label=song]
[select_option text="Home, ${UserName} is hungry." label=home]
[select_show]
*film
:[movie_play id=voyage]
[eval exp="answer = the film"][jump label=home]
*song
[call src=StoryTellerScenario/Sample/song.story]
[eval exp="answer = the song"]
*home
[if exp="${answer}==the film"]
#otter
I was in that film. [w]Behind the second wave.[p]
[elsif exp="${answer}==the song"]
#otter
Again! [w]Again![p]
[else]
#otter
So am I.[p]
[endif]
[clearvar name=answer]
[bg_show id=strand duration=0.6][auto_stop]
#captain h_all
Remember, [emb exp=UserName]: [w]whoever wants to read all of this again finds it in the log.[p]
[bgm_stop][ambient_stop]
[chara_hide id=otter]:[chara_hide id=captain][cm]
:[bg_hide duration=0.4]
[exit]
Nobody ever reads this line.[p]
