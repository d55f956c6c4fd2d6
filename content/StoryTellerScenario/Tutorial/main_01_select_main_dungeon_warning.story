// The player taps an island too early.
[chara_new id=captain name=鈴の船長]
#captain
あの島はもうすこしあとで。[r]さきに、助けを待っている人がいます！[p]
