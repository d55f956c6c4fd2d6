// The very first survey begins.
[chara_new id=captain name="搖鐘船長"]
#captain
${UserName}，這是調查計畫。[w][r]上面寫著誰在那裡等我們。[p]
剩下的就是起錨了。[r]<color=#c23a1c>出發</color>吧，我們就跟在你後面！[p]
