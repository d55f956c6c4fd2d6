// After the first quests.
[chara_new id=captain name="Bell Captain"]
#captain
${CharacterName} is ready for more. [w]So are you, ${UserName}![p]
The first <color=#c23a1c>island</color> waits. [r]Tap it, and we will set out.[p]
