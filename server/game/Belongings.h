#pragma once

#include "server/game/Visit.h"

// Whatever a player is given or pays with.
namespace server {

// What the answer tells of it. Money and stamina are his at once; the rest waits in the present box.
struct Gifts {
    int Presents = 0;
    std::vector<game::data::DisplayObtainInfo> Shown;
    std::string Note;  // the id of the text that lies with each present
    int DaysToWait = 30;
    std::vector<std::string> PresentIds;
};
// As one with what is there already of it.
void AddShown(std::vector<game::data::DisplayObtainInfo>& shown, game::data::EnumItemType type,
              const std::string& id, int count);
// Characters and ornaments come in the state that their row names: its delivery parameter.
void Give(Visit& visit, Gifts& gifts, game::data::EnumItemType type, const std::string& id, int count,
          const std::string& state);
// Into the present box, whatever it is.
void SendPresent(Visit& visit, Gifts& gifts, game::data::EnumItemType type, const std::string& id, int count,
                 const std::string& state);

// Instead of something that the tables no longer have, with a word about it.
constexpr const char* c_gone = "present_for_what_is_gone";
constexpr int c_coinsForWhatIsGone = 200;

// So much more stamina keeps to the limit.
bool HasRoomFor(Visit& visit, int stamina);
// There is no room for another character or ornament.
bool IsFull(const Visit& visit, game::data::EnumItemType type);

// The player's record of an item; a new one counts none.
game::data::UserItem& ItemOf(Visit& visit, const std::string& itemId);

// Free diamonds go first. Who has too few is refused.
void PayDiamonds(game::data::UserParameter& wallet, int64_t cost);

}  // namespace server
