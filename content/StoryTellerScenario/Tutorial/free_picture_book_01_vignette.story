// After the first complete scene.
[chara_new id=scribe name=インクの書記]
#scribe
場面がひとつ完成しました！[w]ほうびはプレゼントに入れておきますね。[p]
まだ影だけの仲間もいます。[r]海で見つけたら、またのぞいてください。[p]
