// 海図の上でできること。いる人は、島のものがたりと同じように「dungeon」だけです。
[chara_new id=captain name=鈴の船長 src=Prefabs/StoryTeller/Actors/bell_captain]
[global_ui_hide]
:[world_camera ids=dungeon fov=18 time=0.8]
#captain
島へよりました。[p]
[world_visible isVisible=false]
雲も船もかくします。[p]
[world_visible]

// だれかが現れ、こちらを見て、あるきます。
[world_actor_appear id=dungeon nid=guide address=Prefabs/Characters/Chr_t00_NaviGirl_unequip00 x=-8 z=4]
:[world_actor_look_at_camera id=guide]
[start_world_actor_motion_loop id=guide anim=Happy][play_effect id=guide path=Quest_Discovery]
おや、案内人です！[p]
[end_world_actor_motion_loop id=guide]
:[world_actor_move_to id=guide baseId=dungeon endx=9 endz=2 time=1.5 lookSpeed=20]
:[world_actor_look_at id=guide baseId=dungeon]:[world_actor_rotation id=guide deg=180]:[world_actor_motion id=guide anim=Jump]
:[world_camera ids=dungeon,guide fov=24 time=0.5]:[camera_shake][camera_anim_play name=sway]
[world_actor_visible ids=guide isVisible=false]
とびはねたら、船がゆれて、見えなくなりました。[p]
[world_actor_disappear id=guide]:[camera_anim_stop]

// 画面にかさなるもの
[start_ui_effect_loop path=Prefabs/StoryTeller/Effects/snow][start_post_effect_loop path=@UIBlur]
雪です。何もかもぼやけています。[p]
[stop_ui_effect_loop path=Prefabs/StoryTeller/Effects/snow][stop_post_effect_loop path=@UIBlur]
[image_load id=key src=Art/key][image_show id=key y=0.3]
鍵が残りました。[p]
[image_hide id=key][interrupt_action]
[world_camera_to_default][global_ui_show]
