// The shells have opened.
[chara_new id=captain name="종 선장" src=Prefabs/StoryTeller/Actors/bell_captain]
[chara_show id=captain pos=left]
#captain
썰물이 바닷가에 <color=#c23a1c>조개</color>를 남겼어! [w]그중 하나에서 누가 콧노래를 불러.[p]
자, 누군지 보러 가자.[p]
