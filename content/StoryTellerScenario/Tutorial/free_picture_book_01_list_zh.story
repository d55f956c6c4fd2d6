// The first look into the picture book.
[chara_new id=scribe name="墨水書記" src=Prefabs/StoryTeller/Actors/ink_scribe]
[chara_show id=scribe pos=right]
#scribe
歡迎翻開我的圖鑑。[w]你遇過的人都在裡面。[p]
每片海域都有要填滿的場景。[r]來看看其中一個吧。[p]
