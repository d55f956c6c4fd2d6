// Before an island that asks for more.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
조심해! [w]저기 사는 녀석은 우리보다 강해.[p]
새 동료 셋이 돕고 싶대. [r]조금만 <color=#c23a1c>훈련</color>하면 해낼 거야.[p]
