// The first level is won.
[chara_new id=captain name=鈴の船長]
#captain
お見事！見違えるほど強くなりました。[p]
わらはまたいくらでも見つかります。好きなときに、来てくださいね。[p]
