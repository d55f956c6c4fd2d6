// From now on everything is open.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
哎呀，我擋到按鈕了！等我讓開，你就可以從那裡<color=#c23a1c>訓練</color>夥伴，也可以逛<color=#c23a1c>商店</color>。[w]每到一座島，就會開放更多。[p]
${UserName}，海圖是你的了。[r]我們要航向哪裡？[p]
