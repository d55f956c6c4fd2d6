// A friend brings medals.
[chara_new id=captain name="${ShipName}"]
#captain
J'ai rangé ma cabine, ${UserName}. [w]Regarde ce qu'il y avait sous la couchette : des <color=#c23a1c>médailles</color> ! Elles te serviront plus qu'à moi.[p]
