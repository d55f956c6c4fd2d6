// The first words on the sea.
[chara_new id=captain name=鈴の船長]
#captain
ようこそ、${UserName}！[w]ここが海図にのっている、ただひとつの海です。[p]
ほかはみんな雲の下。[r]島も、まだ見ぬ仲間も、そこで待っています。[p]
あの<color=#c23a1c>島</color>が見えますか？[w]タップして、冒険をはじめましょう！[p]
