// After the first complete scene.
[chara_new id=scribe name="นักจดหมึก" src=Prefabs/StoryTeller/Actors/ink_scribe]
[chara_show id=scribe pos=right face=happy]
#scribe
ครบหนึ่งฉากแล้ว! [w]รางวัลรออยู่ในกล่องของขวัญ[p]
บางคนยังเป็นแค่เงา [r]เจอแล้วค่อยกลับมาดูใหม่นะ[p]
