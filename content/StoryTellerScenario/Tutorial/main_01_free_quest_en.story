// The very first survey begins.
[chara_new id=captain name="Bell Captain"]
#captain
This is a survey plan, ${UserName}. [w]It says who waits there.[p]
Nothing is left but to weigh anchor. [r]<color=#c23a1c>Set out</color>, and we will be right behind you![p]
