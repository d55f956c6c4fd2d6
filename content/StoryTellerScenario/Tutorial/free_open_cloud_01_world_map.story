// How a cloud is opened.
[chara_new id=captain name=鈴の船長]
#captain
雲の下を調査すると、空が晴れます。[r]あの雲をタップしましょう！[p]
