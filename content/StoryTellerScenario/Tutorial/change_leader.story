// The empty team needs a leader.
[chara_new id=captain name=鈴の船長]
#captain
${CharacterName}に<color=#c23a1c>リーダー</color>をまかせてみませんか？[p]
真ん中の場所まで、指で運んでください。[p]
