// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="Bell Captain"]
[chara_new id=other name="Sun Puff"]
#other
Anybody for a patch of sunlight? [r][w]I carry just the one.[p]
#captain
What a warm little thing! [w]It always runs, though. Catch up with it, ${UserName}, and it is our <color=#c23a1c>friend</color>.[p]
