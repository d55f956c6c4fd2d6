// Before the next island: one cloud is worth a look.
[chara_new id=captain name="종 선장"]
:[world_camera ids=tutorial_cloud time=0.8]
#captain
저 <color=#c23a1c>구름</color>이 뭔가 숨기고 있어. [w][r]불어 버릴 수 있는데, 아래에서만 돼.[p]
[world_camera_to_default]
