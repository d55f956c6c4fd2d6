// Somebody can raise a rank for the first time.
[chara_new id=captain name="종 선장"]
#captain
새로 온 셋은 같은 종류야. [w][r]원래 있던 동료들은 그대로야.[p]
힘을 모으면 그중 하나를 더 높은 <color=#c23a1c>랭크</color>로 올릴 수 있어. "랭크 업"을 봐![p]
