// The first rank is won.
[chara_new id=captain name=鈴の船長]
#captain
ランクが上がると、レベルももっと上まで上げられます。[p]
同じ仲間を見つけたら、また来てください。[p]
