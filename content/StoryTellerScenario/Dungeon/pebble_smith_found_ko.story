// He comes aboard with his hammer.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_new id=smith name="조약돌 대장장이"]
[global_ui_hide]
#smith
세 번 두드렸구나! [w]아무도 세 번 두드리지 않는데.[p]
[chara_show id=captain pos=left face=happy]
#captain
벌써 짐을 다 쌌대, ${UserName}. [w][r]가는 길에 <color=#c23a1c>뭔가</color> 꼭 가져가라는데.[p]
[global_ui_show]
