// He drums for the duels, between the giant and the feast.
[chara_new id=person name="Tambour de Fer-blanc" src=Prefabs/StoryTeller/Actors/tin_drummer]
[global_ui_hide]
[chara_show id=person pos=left]
#person
Ra-ta-plan ! [w]Te voilà sur le <color=#c23a1c>terrain des duels</color>. [r]Il n'y a que de l'eau : personne ne tombe de haut.[p]
[select_option text="Comment on se bat, ici ?" label=how][select_option text="Un peu moins fort ?" label=softly][select_show]
*how
Touche <color=#c23a1c>Duels</color>, à gauche. [w]L'autre capitaine amène son équipage, moi le bruit.[p]
[jump label=end]
*softly
Là, je <size=30>chuchote</size>. [w]Plan.[p]
*end
[global_ui_show]
