// How a cloud is opened.
[chara_new id=captain name="搖鐘船長"]
#captain
在雲底下調查，就能把雲吹散。[r]點一下那邊的雲吧！[p]
