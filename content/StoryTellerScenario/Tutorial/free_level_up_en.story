// How a level is won.
[chara_new id=captain name="Bell Captain"]
#captain
First you choose whom to train.[p]
A hand will point at the card: drag it onto the <color=#c23a1c>big circle</color>, and then the straw knight onto a small one. [r]The others wait meanwhile.[p]
