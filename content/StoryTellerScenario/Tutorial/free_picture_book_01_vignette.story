// After the first complete scene.
[chara_new id=scribe name=墨の書記 src=Prefabs/StoryTeller/Actors/ink_scribe]
[chara_show id=scribe pos=right face=happy]
#scribe
場面がひとつ完成しました！[w]ほうびはプレゼントに入れておきますね。[p]
まだ影だけの仲間もいます。[r]海で見つけたら、またのぞいてください。[p]
