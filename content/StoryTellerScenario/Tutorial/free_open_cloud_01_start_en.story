// Before the next island: one cloud is worth a look.
[chara_new id=captain name="Bell Captain"]
:[world_camera ids=tutorial_cloud time=0.8]
#captain
That <color=#c23a1c>cloud</color> hides something. [w]We can blow it off, but only from below.[p]
[world_camera_to_default]
