// The first ornament stands.
[chara_new id=captain name="Bell Captain"]
#captain
How well it suits them![p]
You can change your teams here whenever you like.[p]
