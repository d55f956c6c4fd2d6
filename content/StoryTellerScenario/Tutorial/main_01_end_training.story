// After the first quests.
[chara_new id=captain name=鈴の船長]
#captain
${CharacterName}は、もう準備ばっちり。[w][r]${UserName}さんもですね！[p]
最初の<color=#c23a1c>島</color>が待っています。[r]タップして出発しましょう。[p]
