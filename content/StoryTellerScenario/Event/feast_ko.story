// Smoke over the water: a feast has begun.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_new id=otter name="닻 수달" src=Prefabs/StoryTeller/Actors/anchor_otter]
[global_ui_hide]
[interrupt_action]
:[world_camera ids=eventPosition time=0.8]
[chara_show id=otter pos=right face=surprised]
#otter
연기다! [w]아니, 잠깐. [r]<color=#c23a1c>구운 호박</color> 냄새가 나는 연기다![p]
[chara_show id=captain pos=left face=happy]
#captain
<color=#c23a1c>가마 곁의 수확제</color>가 시작됐어.[p]
잉걸불 언덕부터는 어떤 조사에서나 호박이 나오지만, <color=#c23a1c>코인 조사</color>에 제일 많아. 찾으면 누구든 한자리 차지할 수 있어.[p]
[world_camera_to_default][global_ui_show]
