// The first survey below a cloud.
[chara_new id=captain name="搖鐘船長"]
#captain
這個地方在<color=#c23a1c>雲底下</color>。[w]還沒有一張海圖畫到這裡。[p]
調查完，雲就會散開。[r]這次完全不用花體力！[p]
