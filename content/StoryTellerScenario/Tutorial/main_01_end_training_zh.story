// After the first quests.
[chara_new id=captain name="搖鐘船長"]
#captain
${CharacterName}準備好迎接更多挑戰了。[w][r]${UserName}，你也是！[p]
第一座<color=#c23a1c>島</color>在等著我們。[r]點一下，我們就出發。[p]
