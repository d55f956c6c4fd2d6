// The first look into the picture book.
[chara_new id=scribe name=墨の書記 src=Prefabs/StoryTeller/Actors/ink_scribe]
[chara_show id=scribe pos=right]
#scribe
わたしの図鑑へようこそ。[w]あなたが出会った者は、みんなここにいます。[p]
海ごとに場面があります。[r]さあ、ひとつ見てみましょう。[p]
