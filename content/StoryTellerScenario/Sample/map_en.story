// What a story can do with the map behind it. As in the stories of quests, the only one there is "dungeon".
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[global_ui_hide]
:[world_camera ids=dungeon fov=18 time=0.8]
#captain
We have come nearer to the island.[p]
[world_visible isVisible=false]
Now clouds and ships are hidden.[p]
[world_visible]

// Somebody appears, looks at us, and walks.
[world_actor_appear id=dungeon nid=guide address=Prefabs/Characters/Chr_t00_NaviGirl_unequip00 x=-8 z=4]
:[world_actor_look_at_camera id=guide]
[start_world_actor_motion_loop id=guide anim=Happy][play_effect id=guide path=Quest_Discovery]
Why, a guide![p]
[end_world_actor_motion_loop id=guide]
:[world_actor_move_to id=guide baseId=dungeon endx=9 endz=2 time=1.5 lookSpeed=20]
:[world_actor_look_at id=guide baseId=dungeon]:[world_actor_rotation id=guide deg=180]:[world_actor_motion id=guide anim=Jump]
:[world_camera ids=dungeon,guide fov=24 time=0.5]:[camera_shake][camera_anim_play name=sway]
[world_actor_visible ids=guide isVisible=false]
He jumped, the ship rocks, and he is gone.[p]
[world_actor_disappear id=guide]:[camera_anim_stop]

// What lies over the screen
[start_ui_effect_loop path=Prefabs/StoryTeller/Effects/snow][start_post_effect_loop path=@UIBlur]
Snow! [w]And everything is a blur.[p]
[stop_ui_effect_loop path=Prefabs/StoryTeller/Effects/snow][stop_post_effect_loop path=@UIBlur]
[image_load id=key src=Art/key][image_show id=key y=0.3]
Only a key was left.[p]
[image_hide id=key][interrupt_action]
[world_camera_to_default][global_ui_show]
