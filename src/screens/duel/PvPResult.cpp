/*
 * Carries the part of a result screen that duels and friend battles have in common. SetUpBattle
 * comes first: it remembers the layout that the other steps use and fills in the stamp and both
 * parties, still unseen. ReceiveRewards turns the reward into icons and passes the gains on to the
 * player's data, and PlayParties reveals the cards pair by pair before the stamp. The damage
 * report is built from GetBattle again, so it shows the same parties as the cards.
 */
#include "screens/duel/PvPResult.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/CharacterRows.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/animation/Timeline.h"
#include "platform/container/Factory.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "remote/account/AccountManager.h"
#include "screens/duel/PvpResultDamageReport.h"
#include "screens/hud/HpGauges.h"
#include "screens/hud/UIPartsCard.h"
#include "screens/survey/Shown.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/TimelineHelper.h"
#include "usecases/battles/BattleEndUseCases.h"
#include "usecases/common/Items.h"

namespace game::screens {

static const ComponentType<UIPartsFriendBattleResultCard> s_resultCard;

// ---- Cards

void UIPartsFriendBattleResultCard::SetUp(const usecases::InGamePvPResultCharacterInfo* character,
                                          const Color32& hpColor, const Resources& resources) {
    // A slot without a fighter is switched off, and nothing else in it is set.
    if (!character) return GetSceneObject()->SetActive(false);
    const auto* row = data::Master<data::CharacterMasterData>().Get(character->CharacterId);
    _card->Setup(true, -1, true);
    _card->PlayInImmediately(true);
    // The card is already in its final state; transparency alone hides it until PlayAppear.
    _canvasGroup->SetAlpha(0);
    _card->SetElement(character->ElementType);
    // With 0 HP the fighter gets the mark, with 1 he does not.
    _card->SetLoserMarkActive(character->Hp < 1);
    _card->HpGauge()->SetupHpGauge(character->Hp, character->MaxHp);
    _card->HpGauge()->SetHpGaugeColor(hpColor);
    // A character without a master row goes without a picture; rank, element and HP are still
    // shown.
    if (row) _card->SetIcon(row->ModelName, resources.Battle);
    _card->SetRankFrame(character->Rank, resources.Game);
    _card->SetColorDiff(character->IsColorDiff);
}

Task<> UIPartsFriendBattleResultCard::PlayAppear() {
    // Made visible before the timeline starts, as SetUp has left the card transparent.
    _canvasGroup->SetAlpha(1);
    return ui::TimelineHelper::PlayTimeline(_appear, GetCancellationToken());
}

// ---- The layout

void UILayoutPvPResult::SetupPvP(const std::string& backButtonCancelId) {
    SetupRewards(backButtonCancelId);
    // The callback is looked up at the moment of the tap, so it can be set later than the button.
    // Until then a tap does nothing.
    ui::GameUIManager::GetInstance()->SetButtonEvent(_damageReportButton, {this, [this] {
                                                                               if (OnDamageReport)
                                                                                   OnDamageReport();
                                                                           }});
    SetShown(_damageReportButton, false);
}

static void SetUpCards(const std::vector<Ptr<UIPartsFriendBattleResultCard>>& cards,
                       const UILayoutPvPResult::Characters& party, const Color32& hpColor,
                       const UILayoutPvPResult::Resources& resources) {
    // Goes by the slots, not by the party. With five slots and three fighters, the last two get
    // none and are switched off; fighters beyond the last slot are not shown.
    for (size_t i = 0; i < cards.size(); ++i)
        cards[i]->SetUp(i < party.size() ? &party[i] : nullptr, hpColor, resources);
}
void UILayoutPvPResult::SetUpPlayerParty(const std::string& name, const Characters& party,
                                         const Resources& resources) {
    _playerName->SetText(name);
    SetUpCards(_playerCharacterCards, party, UIParam::PlayerHpColor, resources);
}
void UILayoutPvPResult::SetUpFriendParty(const std::string& name, const Characters& party,
                                         const Resources& resources) {
    _friendName->SetText(name);
    SetUpCards(_friendCharacterCards, party, UIParam::OpponentHpColor, resources);
}

void UILayoutPvPResult::SetWinLoseStamp(GameOverType type) {
    // Picks the picture in advance; a type other than Win or Lose shows neither. The stamp itself
    // stays hidden until PlayWinLoseStamp.
    SetShown(_winStamp, type == GameOverType::Win);
    SetShown(_loseStamp, type == GameOverType::Lose);
    SetShown(_stamp, false);
}

Task<> UILayoutPvPResult::PlayFadeInUserCharacters(size_t index) {
    for (const auto* cards : {&_playerCharacterCards, &_friendCharacterCards}) {
        // Not awaited, so both cards of a pair appear together. A side with fewer slots is passed
        // over.
        if (index < cards->size()) AsyncFlow::Run((*cards)[index]->PlayAppear());
    }
    // Waits for the interval, not for the cards. At 0.15 seconds, three pairs start at 0, 0.15 and
    // 0.30, and a card may still be appearing when the next begins.
    return wait::Seconds(_waitFadeInCharaIconInterval, false, LoopTiming::Update, GetCancellationToken());
}
Task<> UILayoutPvPResult::PlayWinLoseStamp() {
    SetShown(_stamp, true);
    return ui::TimelineHelper::PlayTimeline(_winLoseStampTimeline, GetCancellationToken());
}
Task<> UILayoutPvPResult::PlayFadeInReward(bool hasRewards) {
    // The text stands in for rewards, so it is shown just when there are none.
    SetShown(_receivedRewardTxt, !hasRewards);
    return ui::TimelineHelper::PlayTimeline(_showRewardTimeline, GetCancellationToken());
}
void UILayoutPvPResult::ShowDamageReportButton() { SetShown(_damageReportButton, true); }

// ---- The controller

static const std::string& PlayerName() {
    return remote::AccountManager::GetInstance()->UserAccount().UserName;
}

void PvPResultViewController::SetUpBattle(Ptr<UILayoutPvPResult> layout) {
    SetUpLayout(layout);
    // Kept for PlayParties, ReceiveRewards and OnResultPlayed, which use it unchecked.
    _pvpLayout = layout;
    const auto battle = GetBattle();
    const UILayoutPvPResult::Resources resources{_battleResourceSource, _gameResourceSource};
    layout->SetWinLoseStamp(battle.GameOverType);
    layout->SetUpFriendParty(battle.FriendName, battle.FriendCharacters, resources);
    layout->SetUpPlayerParty(PlayerName(), battle.PlayerCharacters, resources);
}
void PvPResultViewController::OnResultPlayed() {
    // From here on a tap on the report button has an effect.
    _pvpLayout->OnDamageReport = [this] { ShowDamageReport(); };
}

Task<> PvPResultViewController::PlayParties() {
    const auto battle = GetBattle();
    // Counts by the larger party, so none is cut short: three against five gives five steps.
    const size_t count = std::max(battle.PlayerCharacters.size(), battle.FriendCharacters.size());
    for (size_t i = 0; i < count; ++i)
        co_await PlayStep([this, i] { return _pvpLayout->PlayFadeInUserCharacters(i); });
    ui::PlaySystemSe("event_coliseum_stamp");
    co_await PlayStep([this] { return _pvpLayout->PlayWinLoseStamp(); });
}

// Param has to offer every list read below under the same name. The body is in this source file,
// so each result type needs its own instantiation further down, or linking fails.
template <class Param>
void PvPResultViewController::ReceiveRewards(
    const Param& param, const std::optional<data::FriendBattleChallengerReward>& reward) {
    // Built straight from the result, so the icons do not depend on the grant below.
    _iconModels = CreateRewardIconModelList(reward, param.UserCharacters, param.UserOrnaments);
    _pvpLayout->SetUpReward(_iconModels);
    // The grant is passed on even when there is no reward to show; the reward decides about the
    // icons alone.
    usecases::Grant grant;
    grant.UserPictureBookCharacters = param.UserPictureBookCharacters;
    grant.UserPictureBookOrnaments = param.UserPictureBookOrnaments;
    grant.UserFundPasses = param.UserFundPasses;
    grant.UserPictureBooks = param.UserPictureBooks;
    grant.UserParameter = param.UserParameter;
    grant.UserItems = param.UserItems;
    grant.UserCharacters = param.UserCharacters;
    grant.UserOrnaments = param.UserOrnaments;
    _rewards->UpdateUserRewards(grant);
}
template void PvPResultViewController::ReceiveRewards(
    const usecases::DuelBattleResultParam&, const std::optional<data::FriendBattleChallengerReward>&);
template void PvPResultViewController::ReceiveRewards(
    const usecases::FriendBattleResultParam&, const std::optional<data::FriendBattleChallengerReward>&);

// Characters and ornaments are shown as the player got them, other things as they were promised.
auto PvPResultViewController::CreateRewardIconModelList(
    const std::optional<data::FriendBattleChallengerReward>& reward,
    const std::vector<data::UserCharacter>& userCharacters,
    const std::vector<data::UserOrnament>& userOrnaments) const -> std::vector<Model> {
    using data::EnumItemType;
    std::vector<Model> icons;
    // Works for characters and ornaments alike. Empty entries are left out, and the others are
    // copied into objects of their own, so an icon does not point into the list.
    const auto add = [&icons]<class Owned>(const std::vector<Owned>& all) {
        for (const auto& each : all) {
            if (!each.IsEmpty()) icons.emplace_back(std::make_shared<const Owned>(each));
        }
    };
    // No reward or no type gives an empty list, which the layout shows as the text for no rewards.
    if (!reward || !reward->ItemType) return icons;
    if (reward->ItemType == EnumItemType::Character) {
        add(userCharacters);
    } else if (reward->ItemType == EnumItemType::Ornament) {
        add(userOrnaments);
    } else {
        // emplace_back returns the new icon, so the view type is set on the one in the list and
        // not on a copy.
        icons
            .emplace_back(reward->ItemId, UIIconType::Item,
                          _itemIconNameGetter->GetItemIconName(*reward->ItemType, reward->ItemId),
                          reward->ItemNum)
            .IconViewType = data::IconViewType::Amount;
    }
    return icons;
}

void PvPResultViewController::ShowDamageReport() {
    const auto battle = GetBattle();
    const auto report =
        _damageReportFactory->Create({.Player = {PlayerName(), battle.PlayerCharacters},
                                      .Friend = {battle.FriendName, battle.FriendCharacters}});
    // Not awaited, so the tap handler returns while the report is still open.
    AsyncFlow::Run(_windows.ShowAndWait(this, report, WindowPlace::SystemBare));
}

}  // namespace game::screens
