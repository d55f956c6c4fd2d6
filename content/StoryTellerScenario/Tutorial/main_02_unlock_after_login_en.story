// The first island is done.
[chara_new id=captain name="Bell Captain"]
#captain
We did it! [w]The whole cove talks about you, ${UserName}.[p]
Let me show you what there is on board.[p]
