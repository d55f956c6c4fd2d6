// The clues on the plan are lit.
[chara_new id=captain name="搖鐘船長"]
#captain
${UserName}，看這裡：[w]這些是<color=#c23a1c>帶我們過來的線索</color>。[p]
我們走過的路，海圖從來不會忘記。[p]
