#include "screens/training/TrainingDialogs.h"

#include <algorithm>

#include "data/master/CharacterAccessors.h"
#include "data/master/ConstAccessors.h"
#include "data/master/SkillAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/SkillRows.h"
#include "data/view/DialogModels.h"
#include "platform/text/Text.h"
#include "screens/routing/ICommonWireFrame.h"

namespace game::screens {

using data::UIUtility;

Task<> TrainingSelectMaterialDialogPlayer::PlayNotice(Parent parent, std::string message) {
    return _dialogPlayer->PlayConfirmDialogAsync(parent, std::move(message));
}
Task<> TrainingSelectMaterialDialogPlayer::PlayWarning(Parent parent, std::string message) {
    return _dialogPlayer->PlayConfirmDialogAsync(parent, Localization::Get("dlg_title_warn"),
                                                 std::move(message), Localization::Get("cmn_mes_ok"));
}
Task<bool> TrainingSelectMaterialDialogPlayer::Ask(Parent parent, std::string message) {
    return _dialogPlayer->PlayConfirmYesNoDialogAsync(
        parent, Localization::Get("dlg_title_warn"), std::move(message), Localization::Get("cmn_mes_yes"),
        Localization::Get("cmn_mes_no"), {.onDialogOpened = OnAsked});
}

// Choosing

Task<bool> TrainingSelectMaterialDialogPlayer::PlaySetBaseWarningDialogNecessaryAsync(
    Parent parent, data::UIPlacementIconModel base) {
    if (!_placementStatusMaxChecker->IsStatusMax(base)) co_return false;
    const auto name = _placementNameGetter->GetName(base.DioramaPlacementType(), base.UniqueId);
    co_await PlayNotice(parent, Localization::Get("dig_mes_warn_max_status", name));
    co_return true;
}

std::string TrainingSelectMaterialDialogPlayer::WhyNotMaterial(const data::UIPlacementIconModel& material,
                                                               bool isMaxLevel, int index) const {
    using Result = usecases::TrainingSetMaterialValidatorResultType;
    const auto trainingType = _trainingType->CurrentTrainingType();
    const auto type = _placementTypeGetter->GetCurrentDioramaPlacementType();
    if (isMaxLevel && trainingType == data::TrainingType::Level) {
        return Localization::Get("dig_mes_warn_lvmax", UIUtility::GetLocalizeNameFrom(trainingType),
                                 _placementNameGetter->GetName(type, _currentBase->GetCurrentBaseUniqueId()));
    }
    switch (_trainingSetMaterialValidator->Validate(material, index)) {
        case Result::InvalidByFormationMember:
            return Localization::Get(trainingType == data::TrainingType::Rank
                                         ? "dig_mes_warn_party_member_from_rank_up"
                                         : "dig_mes_warn_party_member_from_level_up",
                                     _placementNameGetter->GetName(type, material.UniqueId));
        case Result::InvalidByRankUpMaterialRank:
            return Localization::Get("dig_mes_warn_training_rankup_different_rank");
        case Result::InvalidByRankUpMaterialTribe:
            return Localization::Get("dig_mes_warn_training_rankup_different_tribe");
        case Result::InvalidByRankUpMaterialRare:
            return Localization::Get("dig_mes_warn_training_rankup_different_rare");
        default:
            return {};  // that it is a favourite is told when the training is to begin
    }
}

Task<bool> TrainingSelectMaterialDialogPlayer::PlaySetMaterialWarningDialogIfNecessaryAsync(
    Parent parent, bool isMaxLevel, data::UIPlacementIconModel material, int materialIndex) {
    auto message = WhyNotMaterial(material, isMaxLevel, materialIndex);
    if (message.empty()) co_return false;
    co_await PlayNotice(parent, std::move(message));
    co_return true;
}

static std::string NameBoth(std::string_view key) {
    return Localization::Get(key, UIUtility::GetLocalizeNameFrom(DioramaPlacementType::Character),
                             UIUtility::GetLocalizeNameFrom(DioramaPlacementType::Ornament));
}
Task<bool> TrainingSelectMaterialDialogPlayer::PlayDifferentTypeWarningDialogAsync(Parent parent) {
    const bool isAgreed = co_await Ask(parent, NameBoth("dig_mes_warn_training_reset_type"));
    ui::PlaySystemSe(isAgreed ? "sys_pop_open" : "sys_pop_close");
    co_return isAgreed;
}
Task<bool> TrainingSelectMaterialDialogPlayer::PlayResetWarningDialogAsync(Parent parent) {
    return Ask(parent, NameBoth("dig_mes_warn_training_reset_all"));
}

// Beginning

Task<bool> TrainingSelectMaterialDialogPlayer::PlayAsyncLevel(Parent parent, int64_t trainingCoin,
                                                              Ids materialIdList,
                                                              std::string baseMaterialId) {
    using Result = usecases::TrainingSelectMaterialReinforceValidatorResult;
    const auto check = _reinforceValidator->Validate(trainingCoin, materialIdList, baseMaterialId);
    if (!check.IsValid()) {
        co_await PlayWarning(parent, check.WarningMessage);
        co_return false;
    }
    if (!co_await Ask(parent, check.ConfirmMessage)) co_return false;
    co_return check.ResultType == Result::Type::Valid || co_await Ask(parent, check.WarningMessage);
}

Task<std::optional<std::string>> TrainingSelectMaterialDialogPlayer::PlayAsyncRank(
    Parent parent, Ids materialIdList, std::string baseMaterialId) {
    using Result = usecases::TrainingSelectMaterialReinforceValidatorResult;
    const auto check = _reinforceValidator->Validate(0, materialIdList, baseMaterialId);
    if (check.ResultType == Result::Type::Valid) co_return std::string();
    if (check.ResultType == Result::Type::ValidWithWarning) co_return check.WarningMessage;
    co_await PlayWarning(parent, check.WarningMessage);
    co_return std::nullopt;
}

// What a rank brings

std::vector<std::string> TrainingDirectionDialogPlayer::ReleasedBy(
    int rank, const data::UserCharacter& character) const {
    const auto& kind = character.MasterData();
    const auto skill = [&](const std::string& id) {
        const auto* row = _mstSkills->Get(id);
        return row ? row->LocalizeName() : "";
    };
    const auto leaderSkill = [&] {
        return _mstLeaderSkills->GetUsable(kind.LeaderSkillId, rank)->LocalizeLeaderSkillName();
    };
    switch (rank) {
        case 2:
            return {skill(kind.SubParam().SkillId)};
        case 3: {
            const auto element = std::string(EnumText(character.GetElementType()));
            const auto* diorama = _mstDioramas->Get(Replace(kind.DioramaId, "%s", element));
            return {leaderSkill(),
                    Format("UI_E_{0}_{1:d2}", element, diorama ? diorama->CharacterAnchorCount : 0)};
        }
        case 5:
            return {skill(kind.SubParam().EnhancedSkillId), leaderSkill()};
        default:
            return {};
    }
}

Task<> TrainingDirectionDialogPlayer::PlayRankUpDialogAsync(Parent parent, int rank,
                                                            data::UserCharacter character,
                                                            bool isOpenedPopArea) {
    if (rank < 2 || rank > 5 || (rank == 4 && !isOpenedPopArea)) co_return;
    auto released = ReleasedBy(rank, character);
    const bool isLeader = std::ranges::none_of(released, &std::string::empty);
    released.resize(2);
    const auto number = std::to_string(rank);
    co_await _dialogPlayer->PlayConfirmDialogAsync(
        parent, Localization::Get("dlg_character_rankup_release_title_" + number),
        Localization::Get("dlg_character_rankup_release_text_" + number + (isLeader ? "" : "_no_leader"),
                          released[0], released[1]));
}

Task<> TrainingDirectionDialogPlayer::PlayRankUpOverLimitDialogAsync() {
    if (_rankUpOverLimitData->Load().IsReadTutorial) co_return;
    co_await _commonWireFrame->ToTutorialTipsLSizeDialog(
        {{.TitleText = Localization::Get("dlg_rank_up_over_limit_title"),
          .PageNo = 1,
          .ImagePath = _mstConst->GetValueString("TUTORIAL_RANKUP_OVERLIMIT_DIALOG_BANNER_PATH"),
          .MessageText = Localization::Get("dlg_rank_up_over_limit_text")}});
    _rankUpOverLimitData->Save({.IsReadTutorial = true});
}

}  // namespace game::screens
