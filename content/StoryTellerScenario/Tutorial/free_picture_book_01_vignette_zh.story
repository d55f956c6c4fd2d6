// After the first complete scene.
[chara_new id=scribe name="墨水書記" src=Prefabs/StoryTeller/Actors/ink_scribe]
[chara_show id=scribe pos=right face=happy]
#scribe
完成一整個場景！[w]獎勵在禮物箱裡等你。[p]
有些還只是影子。[r]找到他們之後再來看吧。[p]
