// After the first quests.
[chara_new id=captain name="종 선장"]
#captain
${CharacterName}도 준비가 다 됐어. [w]너도 그렇지, ${UserName}![p]
첫 번째 <color=#c23a1c>섬</color>이 기다리고 있어. [r]누르면 바로 출발할게.[p]
