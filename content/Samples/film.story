// A film, and nothing else.
[movie_new id=voyage src=Data/Film/first_voyage]
[movie_play id=voyage]
The end.[l]
