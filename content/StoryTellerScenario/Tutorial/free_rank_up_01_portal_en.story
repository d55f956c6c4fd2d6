// Somebody can raise a rank for the first time.
[chara_new id=captain name="Bell Captain"]
#captain
The three who came are of one kind. [w]Your old friends stay as they are.[p]
Together they can lift one of them to a higher <color=#c23a1c>rank</color>. Have a look at "Rank up"![p]
