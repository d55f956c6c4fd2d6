// The first cloud has been opened.
[chara_new id=captain name="Bell Captain"]
#captain
Blue sky! [w]And so much more of the chart.[p]
Every cloud hides something, ${UserName}. [r]Open as many as you like.[p]
