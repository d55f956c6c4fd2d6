// The very first survey begins.
[chara_new id=captain name="กัปตันระฆัง"]
#captain
นี่คือแผนสำรวจ ${UserName} [w]มันบอกว่าใครรออยู่ที่นั่น[p]
เหลือแค่ถอนสมอ [r]<color=#c23a1c>ออกเดินทาง</color>เลย เราอยู่ข้างหลังเธอนี่แหละ![p]
