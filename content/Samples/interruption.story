// The caller shows something in the middle.
Look![l]
[bgm_new id=song src=bgm_story][bgm_play id=song][interrupt_action]
[cm][change_message_view num=1]So that was it.[l]
