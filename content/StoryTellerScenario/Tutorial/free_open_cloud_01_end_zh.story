// The first cloud has been opened.
[chara_new id=captain name="搖鐘船長" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left face=happy]
#captain
藍天！[w]海圖也變大了好多。[p]
${UserName}，每朵雲後面都藏著東西。[r]想吹散幾朵都行。[p]
