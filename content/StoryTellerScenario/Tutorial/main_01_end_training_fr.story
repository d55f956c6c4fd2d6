// After the first quests.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
${CharacterName} peut en faire plus. [w]Et toi aussi, ${UserName} ![p]
La première <color=#c23a1c>île</color> attend. [r]Touche-la, et nous partons.[p]
