// Before the next island: one cloud is worth a look.
[chara_new id=captain name=鈴の船長]
:[world_camera ids=tutorial_cloud time=0.8]
#captain
そこの<color=#c23a1c>雲</color>が、何かを隠しています。[w]下からなら、吹きとばせます。[p]
[world_camera_to_default]
