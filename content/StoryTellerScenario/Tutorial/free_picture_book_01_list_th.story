// The first look into the picture book.
[chara_new id=scribe name="นักจดหมึก" src=Prefabs/StoryTeller/Actors/ink_scribe]
[chara_show id=scribe pos=right]
#scribe
ยินดีต้อนรับสู่สมุดภาพของฉัน [w]ทุกคนที่เธอเคยเจออยู่ในนี้[p]
ทุกทะเลมีฉากให้เติม [r]มาดูสักฉากสิ[p]
