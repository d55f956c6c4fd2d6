// The new leader has brought a board.
[chara_new id=captain name=鈴の船長]
#captain
リーダーが、自分の島を連れてきました！[p]
まわりには<color=#c23a1c>飾り</color>も置けます。[w]編成のみんなが強くなりますよ。[p]
