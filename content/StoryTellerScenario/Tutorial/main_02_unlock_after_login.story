// The first island is done.
[chara_new id=captain name=鈴の船長]
#captain
やりました！[w]入り江じゅうが${UserName}のうわさをしています。[p]
船のなかも案内しましょう。[p]
