// Landmarks tell where to search.
[chara_new id=captain name="กัปตันระฆัง"]
:[world_camera ids=landmark time=0.8]
#captain
ตรงนั้นมี<color=#c23a1c>จุดสังเกต</color> [w]เขาว่ากันว่าแถวนั้นชอบมีของแปลกๆ โผล่มา[p]
เข้าไปใกล้ๆ กัน[p]
