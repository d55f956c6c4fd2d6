// The second choice of clues.
[chara_new id=captain name="搖鐘船長"]
#captain
線索比上次多。[w]記號越多，通往的地方就越<color=#c23a1c>好</color>。[p]
中間這條怎麼樣？[p]
