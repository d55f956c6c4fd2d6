// The empty team needs a leader.
[chara_new id=captain name="종 선장"]
#captain
${CharacterName}에게 <color=#c23a1c>리더</color>를 맡길까?[p]
카드를 가운데 자리로 끌어 봐.[p]
