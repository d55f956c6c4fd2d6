// The very first survey begins.
[chara_new id=captain name=鈴の船長]
#captain
これが調査計画です、${UserName}さん。[w]だれが待っているか、ここで分かります。[p]
あとはいかりを上げるだけ。[r]さあ、<color=#c23a1c>出発</color>しましょう！[p]
