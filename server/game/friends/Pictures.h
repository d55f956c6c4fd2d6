#pragma once

#include "server/game/Visit.h"

// Pictures of the places where captains were last, on the cards that others see.
namespace server {

// Where the game may put one, once.
std::string AskForPicture(Visit& visit);
// Whatever has come since then is on his card from now on.
void ShowNewPicture(Visit& visit);
// Nobody sees them any more, also those that are still to come.
void ForgetPictures(const Player& player);
// Of one of the sample world's captains.
std::string PictureOfCaptain(int number);

void ServePictures(GameServer& server, const std::string& contentFolder);

}  // namespace server
