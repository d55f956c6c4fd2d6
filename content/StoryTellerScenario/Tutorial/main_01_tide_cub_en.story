// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="Bell Captain"]
[chara_new id=other name="Tide Cub"]
#other
One wave, two waves... [w]no, that one I have already![p]
#captain
It collects waves, ${UserName}. [w]Whoever catches up with it has a <color=#c23a1c>friend</color> for life.[p]
