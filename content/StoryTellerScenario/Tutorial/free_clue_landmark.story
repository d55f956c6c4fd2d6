// Landmarks tell where to search.
[chara_new id=captain name=鈴の船長]
:[world_camera ids=landmark time=0.8]
#captain
<color=#c23a1c>めじるし</color>があります。[w]まわりで、ふしぎなものが見つかるそうです。[p]
近くへ行ってみましょう。[p]
