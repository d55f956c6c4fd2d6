#pragma once

#include "server/game/Visit.h"

// What a wrong clock, a damaged file or a full disk has done to a player.
namespace server {

// Before he is saved: the day before stays beside today.
void KeepLastDay(Visit& visit);

// Whether he was here on a day that hasn't come yet, because the clock was ahead.
bool WasHereTooEarly(const Visit& visit);
// Then whoever has only looked around hasn't been here. Who has done something keeps that, and gets back what
// those days have taken.
void TakeBackFalseDays(Visit& visit);

// Refuses once, with the news that a damaged file has cost him something.
void TellOfDamage(Visit& visit);
// Refuses with the news that nothing can be saved.
[[noreturn]] void TellOfFullDisk(const Visit& visit);

}  // namespace server
