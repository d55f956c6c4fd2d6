// Ornaments, and a second team.
[chara_new id=captain name=鈴の船長]
#captain
船倉で、かざりを見つけました。[w]そばに立つ仲間が強くなります。[p]
もうひとつ<color=#c23a1c>チーム</color>も作れますよ。[r]さっそく行きましょう！[p]
