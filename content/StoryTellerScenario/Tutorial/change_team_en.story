// The panel with all teams is open for the first time.
[chara_new id=captain name="Bell Captain"]
#captain
A good captain has more than one <color=#c23a1c>team</color>.[p]
One of ours is still empty. [w]Let's put somebody new aboard.[p]
