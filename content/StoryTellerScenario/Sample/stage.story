// Everything that a story can do, one thing after the other.

// Who and what is needed. What is named here is loaded before the curtain rises.
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_new id=otter name=イカリラッコ src=Prefabs/StoryTeller/Actors/anchor_otter]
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
やあ、${UserName}！[w]ここは、おはなしをする<color=#c23a1c>舞台</color>です。[p]
[chara_show id=otter pos=far_right face=happy]:[chara_move id=otter pos=right duration=0.6]
#otter
ぼくは<em=dot>そのほか全員</em>！[l][r]できることを見せるよ。[p]
[chara_anim_play id=otter name=dance][chara_emo_play id=otter icon=music]
#captain
<i>おどって</i>いますね。[w]<b>朝からずっと</b>です。[p]
[chara_anim_stop id=otter][chara_emo_stop id=otter]
[chara_mod id=captain face=surprised]:[chara_emo id=captain icon=surprise]:[chara_shake id=captain]
:[chara_rotate id=otter rotate=-12]:[chara_scale id=otter scale=1.25 duration=0.3]
#otter
もっと大きく！[w]<size=64>もっと！</size>[p]
[chara_scale id=otter scale=1][chara_rotate id=otter]
[chara_eff id=otter name=wave][chara_eff_play id=otter name=wave]
#otter
水のなかでは、こう見えるんだ。[p]
[chara_eff_stop id=otter][chara_eff id=otter name=none]
[_macrostart name=both_jump]

// The camera, the window and the letters
:[camera_anim name=nearer]:[camera_shake][camera_anim_play name=sway]
#captain highlight=captain,otter
船がゆれて、ふたりとも明るいところにいます。[p]
:[camera_anim_stop]:[camera_move x=50 duration=0.3]:[camera_move x=0 duration=0.3]
[font color=#2b6cb4 bold][message_speed rate=2]
#captain
青くて、はやい文字です。[p]
[font_reset][message_speed][message_anim_play name=tremble]
ぶるる、ここは寒いですね。[p]
:[message_anim_stop]:[message_anim name=jump]:[message_shake]
:[message_hide][wait duration=0.3]:[message_show]
[change_message_view num=1]
#
どこか上のほうで、<ruby=かね>鐘</ruby>が<ruby=な>鳴</ruby>りました。[p]
[change_message_view][voice_play id=ahoy][sound_play id=bell]

// Pictures and covers
:[image_show id=chest y=0.3 duration=0.3]
#otter
宝箱だ！[w]あっちに置いておくね。[p]
:[image_move id=chest x=0.5 y=0.5]:[image_hide id=chest]
[fadeout target=graphics color=black duration=0.3]
#captain
お日さまを消したのはだれですか？[p]
[fadein target=graphics]
[screen_eff type=none]

// What the player says, and what is remembered of it
*ask
[eval exp="asked = 1"]
#captain
つづきはどうしましょう？[w]
[select_option text="映画を見る！" label=film][select_option text="歌をうたう！" label=song]
[select_option text="帰る。${UserName}はおなかがすいた。" label=home]
[select_show]
*film
:[movie_play id=voyage]
[eval exp="answer = 映画"][jump label=home]
*song
[call src=StoryTellerScenario/Sample/song.story]
[eval exp="answer = 歌"]
*home
[if exp="${answer}==映画"]
#otter
ぼくも出ていたよ。[w]二つめの波のうしろにね。[p]
[elsif exp="${answer}==歌"]
#otter
もう一回！[w]もう一回！[p]
[else]
#otter
ぼくも。[p]
[endif]
[clearvar name=answer]
[bg_show id=strand duration=0.6][auto_stop]
#captain h_all
[emb exp=UserName]、[w]もういちど読みたくなったら、ログをひらいてください。[p]
[bgm_stop][ambient_stop]
[chara_hide id=otter]:[chara_hide id=captain][cm]
:[bg_hide duration=0.4]
[exit]
この行を読む人はいません。[p]
