// The first survey below a cloud.
[chara_new id=captain name="Bell Captain"]
#captain
This place lies <color=#c23a1c>below a cloud</color>. [w]No chart shows it yet.[p]
Survey it, and the cloud lifts. [r]This time it takes no stamina at all![p]
