#pragma once

#include "data/records/Enumerations.h"

namespace game::ui {

// Which of the free tutorials are due now, and which the player has behind him. A complete one is never due.
struct ITutorialFreeTrigger {
    using Free = data::EnumTutorialFree;

    virtual ~ITutorialFreeTrigger() = default;
    virtual bool IsActiveFreeTutorial(Free tutorial) const = 0;
    virtual bool IsCompleteFreeTutorial(Free tutorial) const = 0;

    bool IsActivePictureBook() const { return IsActiveFreeTutorial(Free::PictureBook); }
    bool IsActiveRankUp() const { return IsActiveFreeTutorial(Free::RankUp); }
    bool IsActiveQuestShare1() const { return IsActiveFreeTutorial(Free::QuestShare1); }
    bool IsActiveQuestShare2() const { return IsActiveFreeTutorial(Free::QuestShare2); }
    bool IsActiveTrade() const { return IsActiveFreeTutorial(Free::Trade); }
    bool IsActiveRaid() const { return IsActiveFreeTutorial(Free::Raid); }
    bool IsActiveRaidEvent() const { return IsActiveFreeTutorial(Free::RaidEvent); }
    bool IsActiveLandmark() const { return IsActiveFreeTutorial(Free::Landmark); }
    bool IsActiveLandmarkEvent() const { return IsActiveFreeTutorial(Free::LandmarkEvent); }
    bool IsActiveAutoPopup() const { return IsActiveFreeTutorial(Free::AutoPopup); }
    bool IsDefeat() const { return IsActiveFreeTutorial(Free::Defeat); }
    bool IsActiveTeamMenu() const { return IsActiveFreeTutorial(Free::TeamMenu); }
    bool IsActiveAddTeamMenuOrnament() const { return IsActiveFreeTutorial(Free::AddTeamMenuOrnament); }
    bool IsActiveInvitationBonus() const { return IsActiveFreeTutorial(Free::InvitationBonus); }
    bool IsActiveFreeFormationEnd() const { return IsActiveFreeTutorial(Free::FreeFormationEnd); }
    bool IsActiveReview() const { return IsActiveFreeTutorial(Free::Review); }
    bool IsActiveDungeonStory() const { return IsActiveFreeTutorial(Free::DungeonStory); }
    bool IsActiveAddRankupCharacters() const { return IsActiveFreeTutorial(Free::AddRankupCharacters); }
    bool IsActiveFormationAfterGacha() const { return IsActiveFreeTutorial(Free::FormationAfterGacha); }
    bool IsActiveFreeClue1() const { return IsActiveFreeTutorial(Free::FreeClue01); }
    bool IsActiveFreeClue2() const { return IsActiveFreeTutorial(Free::FreeClue02); }
    bool IsActiveFreeGacha() const { return IsActiveFreeTutorial(Free::Gacha); }
    bool IsActiveFreeAddLevelUpCharacter() const { return IsActiveFreeTutorial(Free::AddLevelUpCharacter); }
    bool IsActiveLevelUp() const { return IsActiveFreeTutorial(Free::LevelUp); }
    bool IsActiveExplorerPowerEnd() const { return IsActiveFreeTutorial(Free::ExplorerPowerEnd); }
    bool IsActiveFreeClueLandmark() const { return IsActiveFreeTutorial(Free::FreeQuestArea3Search); }
    bool IsActiveFreeOpenCloud() const { return IsActiveFreeTutorial(Free::FreeQuestArea1Cloud); }
    bool IsActiveFreeOpenCloudEnd() const { return IsActiveFreeTutorial(Free::FreeQuestArea1CloudEnd); }
    bool IsActiveRotationDuelBattleOpen() const { return IsActiveFreeTutorial(Free::OpenRotationPvp); }

    bool IsCompletePictureBooks() const { return IsCompleteFreeTutorial(Free::PictureBook); }
    bool IsCompleteInvitationBonus() const { return IsCompleteFreeTutorial(Free::InvitationBonus); }
    bool IsCompleteFreeFormationEnd() const { return IsCompleteFreeTutorial(Free::FreeFormationEnd); }
    bool IsCompleteExplorerPowerStart() const { return IsCompleteFreeTutorial(Free::ExplorerPowerStart); }
    bool IsCompleteExplorerPowerEnd() const { return IsCompleteFreeTutorial(Free::ExplorerPowerEnd); }
    bool IsCompleteFreeClue1() const { return IsCompleteFreeTutorial(Free::FreeClue01); }
    bool IsCompleteFreeClue2() const { return IsCompleteFreeTutorial(Free::FreeClue02); }
    bool IsCompleteFreeGacha() const { return IsCompleteFreeTutorial(Free::Gacha); }
    bool IsCompleteFreeClueLandmark() const { return IsCompleteFreeTutorial(Free::FreeQuestArea3Search); }
    bool IsCompleteFreeCloud() const { return IsCompleteFreeTutorial(Free::FreeQuestArea1Cloud); }
    bool IsCompleteFreeCloudEnd() const { return IsCompleteFreeTutorial(Free::FreeQuestArea1CloudEnd); }
    bool IsCompleteRotationDuelBattleOpen() const { return IsCompleteFreeTutorial(Free::OpenRotationPvp); }
};

}  // namespace game::ui
