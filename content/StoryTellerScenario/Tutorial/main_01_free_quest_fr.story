// The very first survey begins.
[chara_new id=captain name="Capitaine à Cloche"]
#captain
Voici un plan d'expédition, ${UserName}. [w]Il dit qui attend là-bas.[p]
Il ne reste qu'à lever l'ancre. [r]<color=#c23a1c>Pars</color>, nous sommes juste derrière toi ![p]
