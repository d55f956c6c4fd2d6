// Before the next island: one cloud is worth a look.
[chara_new id=captain name="搖鐘船長"]
:[world_camera ids=tutorial_cloud time=0.8]
#captain
那朵<color=#c23a1c>雲</color>底下藏著什麼。[w]我們可以把它吹走，不過只能從底下吹。[p]
[world_camera_to_default]
