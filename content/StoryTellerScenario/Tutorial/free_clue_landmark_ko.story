// Landmarks tell where to search.
[chara_new id=captain name="종 선장"]
:[world_camera ids=landmark time=0.8]
#captain
저기 <color=#c23a1c>이정표</color>가 있어. [w][r]그 주변에 이상한 것들이 나타난대.[p]
가까이 가 보자.[p]
