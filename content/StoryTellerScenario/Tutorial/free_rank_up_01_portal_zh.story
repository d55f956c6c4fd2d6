// Somebody can raise a rank for the first time.
[chara_new id=captain name="搖鐘船長"]
#captain
新來的三位是同一種。[w]你原來的夥伴都不會變。[p]
大家合力，就能讓其中一位升上更高的<color=#c23a1c>階級</color>。看看「升階」吧！[p]
