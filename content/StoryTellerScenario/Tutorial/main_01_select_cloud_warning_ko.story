// The player taps a cloud that the lesson is not about.
[chara_new id=captain name="종 선장"]
#captain
그 구름 말고. [r]손이 가리키는 구름부터 걷어 내자.[p]
