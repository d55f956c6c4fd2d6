// The panel with all teams is open for the first time.
[chara_new id=captain name=鈴の船長]
#captain
いい船長は、いくつもの<color=#c23a1c>編成</color>を持っています。[p]
まだひとつ空いています。[w]そこに新しい仲間を乗せましょう。[p]
