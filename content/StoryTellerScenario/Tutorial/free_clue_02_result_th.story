// The second choice of clues.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
เบาะแสเยอะกว่าคราวก่อน [w]ยิ่งมีเครื่องหมายมาก ก็ยิ่งพาไปที่<color=#c23a1c>ดีๆ</color>[p]
อันตรงกลางนี้เป็นไง[p]
