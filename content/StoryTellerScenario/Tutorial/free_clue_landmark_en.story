// Landmarks tell where to search.
[chara_new id=captain name="Bell Captain"]
:[world_camera ids=landmark time=0.8]
#captain
There is a <color=#c23a1c>landmark</color>. [w]They say that odd things turn up around it.[p]
Let us go closer.[p]
