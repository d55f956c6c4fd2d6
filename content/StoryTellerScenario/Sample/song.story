// Called in the middle of another story, which goes on where it was.
#otter
えんやこら、ランタンゆれて、[r]船の底ではやかんが歌う！[p]
[return]
