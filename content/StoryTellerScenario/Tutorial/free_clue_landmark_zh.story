// Landmarks tell where to search.
[chara_new id=captain name="搖鐘船長"]
:[world_camera ids=landmark time=0.8]
#captain
那裡有個<color=#c23a1c>地標</color>。[w]聽說它附近常冒出奇怪的東西。[p]
我們靠近一點吧。[p]
