// Called in the middle of another story, which goes on where it was.
#otter
Heave ho, the lantern swings, [r]and down below the kettle sings![p]
[return]
