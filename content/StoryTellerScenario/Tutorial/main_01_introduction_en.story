// The first words on the sea.
[chara_new id=captain name="Bell Captain" src=Prefabs/StoryTeller/Actors/bell_captain]
[bg_new id=place src=Art/bg_harbour]
:[bg_show id=place duration=0.5]:[chara_show id=captain duration=0.3]
#captain
Ahoy, ${UserName}! [w]This is Lantern Cove, as far as anybody has charted it.[p]
[chara_mod id=captain face=happy][chara_anim id=captain name=nod]
Clouds lie on everything else. [r]Islands wait below them, and friends we have yet to meet.[p]
// The chart lies there again.
[chara_hide id=captain]:[bg_hide duration=0.5]
Look, <color=#c23a1c>three</color> who would love to sail with us! [w]Whom shall we run after? Tap one of them.[p]
