#include "screens/survey/ClueIcons.h"

#include "data/master/CharacterAccessors.h"
#include "data/master/EnemyAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/records/DungeonPlay.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/DungeonObjectRows.h"
#include "data/rows/EnemyRows.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/OrnamentRows.h"
#include "framework/localization/Localization.h"
#include "framework/settings/UIResources.h"
#include "net/serialize/TimeProvider.h"
#include "usecases/map/HarvestFestivalGetter.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/WorldMapScreenContracts.h"

namespace game::screens {

using data::Clue;
using data::EnumDungeonType;
using data::SelectClue;
using data::UserDungeon;
using IconHelper = UIResources::IconHelper;

ClueIconHelper::Icon ClueIconHelper::GetRewardQuestIconPath(std::optional<EnumDungeonType> type,
                                                            const std::string& iconName) {
    if (!type) return {};
    switch (*type) {
        case EnumDungeonType::BossQuest:
        case EnumDungeonType::LotEnemyQuest:
        case EnumDungeonType::RaidQuest:
            if (iconName.empty()) return {};
            return {IconHelper::GetCharacterIconPath(iconName), true};
        case EnumDungeonType::LotBreakableQuest:
        case EnumDungeonType::TreasureQuest:
            if (iconName.empty()) return {IconHelper::GetClueIconPath("UI_UnregisteredItemSilhouette")};
            return {IconHelper::GetOrnamentIconPath(iconName), true};
        case EnumDungeonType::LotCoinQuest:
            return {IconHelper::GetClueIconPath("UI_CoinRush")};
        default:
            return {};
    }
}

ClueIconHelper::Icon ClueIconHelper::GetIconPath(const UserDungeon& dungeon) {
    return GetRewardQuestIconPath(dungeon.Type(), dungeon.GetModelIconName());
}

std::string ClueIconHelper::GetClueIconPath(const Clue& clue) {
    return IconHelper::GetClueIconPath(clue.ClueIconName);
}

std::string ClueIconHelper::CreateSubTitleQuality(const Clue& clue, int quality) {
    std::string marks;
    if (clue.ClueIconName.empty()) return marks;
    for (int i = 0; i < quality; ++i) marks += "<sprite name=\"" + clue.ClueIconName + "\">";
    return marks;
}

std::vector<ClueIconViewModel> ClueIconViewModelCreator::CreateClueIconViewModel(
    const UserDungeon& dungeon, std::span<const SelectClue> selectClues) const {
    std::vector<ClueIconViewModel> icons;
    for (const auto& selectClue : selectClues) {
        const auto& clue = *_mstClue->Get(selectClue.ClueId);
        if (clue.Category() == data::EnumClueCategory::Search && selectClue.DungeonType)
            icons.push_back(Create(dungeon, selectClue, clue));
    }
    return icons;
}

// What kind of way the clue shows.
static std::string GetSearchClueText(const SelectClue& selectClue, const Clue& clue) {
    if (clue.IsLoopholeType()) return Localization::Get("free_quest_" + selectClue.BiomeName);
    if (clue.IsTraceType()) return Localization::Get("clue_unregistered_enemy_title");
    return {};
}

ClueIconViewModel ClueIconViewModelCreator::Create(const UserDungeon& dungeon, const SelectClue& selectClue,
                                                   const Clue& clue) const {
    const auto prefix = GetSearchClueText(selectClue, clue);
    ClueIconViewModel icon{.Category = clue.Category(),
                           .Clue = &clue,
                           .Quality = clue.Quality,
                           .Capture = GetCapture(selectClue.Position),
                           .BiomeName = selectClue.BiomeName,
                           .Title = prefix + clue.Name(),
                           .SubTitleQuality = ClueIconHelper::CreateSubTitleQuality(clue, clue.Quality),
                           .Description = prefix + clue.EffectText()};
    icon.SubTitle = ClueIconHelper::CreateSubTitle(icon.Title);

    const auto* eventItem =
        clue.IsCoinSearchClueIcon()
            ? _harvestFestivalGetter->GetEventItem(_timeProvider->TimeOffset(), dungeon.WorldMapAreaId,
                                                   dungeon.WorldMapSectionId)
            : nullptr;
    if (eventItem) {
        icon.Description = FormatLeniently(icon.Description, eventItem->LocalizeName());
        icon.IconPath = IconHelper::GetItemIconPath(eventItem->IconId);
        icon.IsGrayOut = icon.IsUseOriginalClueQualityIcon = true;
        return icon;
    }
    const auto modelIconName = GetModelIconName(selectClue);
    const auto picture = ClueIconHelper::GetRewardQuestIconPath(selectClue.DungeonType, modelIconName);
    icon.IconPath = picture.Path;
    icon.IsRequiredIconScaling = picture.IsRequiredScale;
    icon.IsSilhouette = modelIconName.empty() && selectClue.IsUnregisteredEnemy;
    return icon;
}

std::string ClueIconViewModelCreator::GetModelIconName(const SelectClue& selectClue) const {
    const auto& name = selectClue.ModelName;
    if (name.empty()) return {};
    switch (static_cast<data::EnumModelNameType>(selectClue.ModelNameType)) {
        case data::EnumModelNameType::EnemyId: {
            const auto* enemy = _mstEnemies->Get(name);
            return enemy ? enemy->IconName() : "";
        }
        case data::EnumModelNameType::OrnamentId: {
            const auto* ornament = _mstOrnaments->Get(name);
            return ornament ? ornament->ModelName : "";
        }
        case data::EnumModelNameType::CharacterId: {
            const auto* character = _mstCharacters->Get(name);
            return character ? character->ModelName : "";
        }
        default:
            return {};
    }
}

Ref<Texture> ClueIconViewModelCreator::GetCapture(const std::vector<float>& position) const {
    const auto dungeons = _worldMapManager->HideDungeonsForCapture(nullptr);
    const auto pin = _worldMapManager->HideTapPin();
    return _worldMapCaptureController->GetCaptureTexture2D(data::LtoV3::ToVector3(position),
                                                           world::CaptureType::Normal);
}

std::vector<RewardQuestPastClueIconViewModel> RewardQuestPastClueIconViewModelCreator::Create(
    std::optional<RewardQuestPastClueIconViewModel> lastIconViewModel,
    std::span<const data::UserClue> clueHistories,
    Ptr<world::IWorldMapCaptureController> worldMapCaptureController) {
    std::vector<RewardQuestPastClueIconViewModel> icons;
    for (const auto& clue : clueHistories) {
        const auto position = clue.UserDungeon ? clue.UserDungeon->VPosition() : Vector3();
        icons.emplace_back([worldMapCaptureController, position] {
            return worldMapCaptureController->GetCaptureTexture2D(position, world::CaptureType::Normal);
        });
    }
    if (lastIconViewModel) icons.push_back(std::move(*lastIconViewModel));
    return icons;
}

}  // namespace game::screens
