// Was tapped on the first sea, and is looked at from near.
[chara_new id=captain name="Bell Captain"]
[chara_new id=other name="Cinder Fox"]
#other
Friends? Me? I need none at all! [r][w]...Oh no, my tail.[p]
#captain
Its fire goes out whenever it lies. [w]After it, ${UserName}! That one wants to be our <color=#c23a1c>friend</color>.[p]
