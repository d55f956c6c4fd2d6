#include "server/game/rewards/Presents.h"

#include <algorithm>

#include "data/rows/GeneralRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/PictureBookRows.h"
#include "data/rows/ProgressionRows.h"
#include "platform/text/Guid.h"
#include "server/game/Belongings.h"
#include "server/game/crew/Training.h"
#include "server/game/rewards/Missions.h"
#include "server/game/rewards/Shops.h"
#include "server/game/survey/Surveys.h"

namespace server {

using namespace game::data;
using platform::DateTime;

namespace {

constexpr size_t c_page = 20;
constexpr int c_staminaIsFull = 3302, c_expired = 3500, c_noRoom = 3501;

bool HasExpired(const UserPresent& present) { return present.ExpireAt <= DateTime::UtcNow(); }

// What keeps the player from having it; 0 for nothing.
int Hindrance(Visit& visit, const UserPresent& present) {
    if (HasExpired(present)) return c_expired;
    switch (const auto type = present.PresentType.value_or(EnumItemType::Coin)) {
        case EnumItemType::Stamina:
            return HasRoomFor(visit, present.PresentNum) ? 0 : c_staminaIsFull;
        case EnumItemType::Character:
        case EnumItemType::Ornament:
            return IsFull(visit, type) ? c_noRoom : 0;
        default:
            return 0;
    }
}

// The tables may have lost what waits in the box. That would be in the way for ever, so coins take its place,
// and say why.
void ReplaceWhatIsGone(Visit& visit) {
    const auto characters = visit.Table<Character>("characters");
    const auto ornaments = visit.Table<Ornament>("ornaments");
    const auto items = visit.Table<Item>("items");
    const auto exists = [&](const UserPresent& present) {
        switch (present.PresentType.value_or(EnumItemType::Coin)) {
            case EnumItemType::FreeDiamond:
            case EnumItemType::PaidDiamond:
            case EnumItemType::Coin:
            case EnumItemType::Stamina:
                return true;
            case EnumItemType::Character:
                return std::ranges::count(characters, present.PresentId, &Character::CharacterId) > 0;
            case EnumItemType::Ornament:
                return std::ranges::count(ornaments, present.PresentId, &Ornament::OrnamentId) > 0;
            default:
                return std::ranges::count(items, present.PresentId, &Item::Id) > 0;
        }
    };
    for (auto& present : visit.player.Presents) {
        if (exists(present)) continue;
        present.PresentType = EnumItemType::Coin;
        present.PresentId = Item::MoneyCoinItemId;
        present.PresentNum = c_coinsForWhatIsGone;
        present.Message = c_gone;
        present.VignetteDeliveryParameterId.clear();
    }
}

UserCharacter JoinCrew(Visit& visit, const UserPresent& present, const VignetteDeliveryParameter& state) {
    const auto kinds = visit.Table<Character>("characters");
    const auto kind = std::ranges::find(kinds, present.PresentId, &Character::CharacterId);
    if (kind == kinds.end()) throw RuleBroken{c_expired};
    const auto id = AddCompanion(visit, *kind).Id;
    auto& companion = *std::ranges::find(visit.player.Characters, id, &UserCharacter::Id);
    companion.Rank = std::max(companion.Rank, state.Rank);
    LearnSkills(visit, {&companion, 1});
    RaiseLevel(visit, companion, std::max(0, state.Level - companion.Level));
    companion.ColorFlag |= state.ColorFlag;
    return companion;
}

UserOrnament AddOrnament(Visit& visit, const UserPresent& present, const VignetteDeliveryParameter& state) {
    auto& ornament = server::AddOrnament(visit, present.PresentId);
    ornament.Rank = std::max(ornament.Rank, state.Rank);
    ornament.Level = std::max(ornament.Level, state.Level);
    ornament.ColorFlag |= state.ColorFlag;
    return ornament;
}

void Open(Visit& visit, const UserPresent& present, Gifts& gifts, PresentReceivePostDefaultResponse& answer) {
    const auto type = present.PresentType.value_or(EnumItemType::Coin);
    const auto states = visit.Table<VignetteDeliveryParameter>("vignette_delivery_parameters");
    const auto state =
        std::ranges::find(states, present.VignetteDeliveryParameterId, &VignetteDeliveryParameter::Id);
    const auto arrival = state == states.end() ? VignetteDeliveryParameter() : *state;
    const auto show = [&](const std::string& uniqueId) {
        gifts.Shown.push_back(
            {.ItemType = type, .MasterId = present.PresentId, .ItemNum = 1, .UniqueId = uniqueId});
    };
    switch (type) {
        case EnumItemType::FreeDiamond:
        case EnumItemType::PaidDiamond:
        case EnumItemType::Coin:
        case EnumItemType::Stamina:
            return Give(visit, gifts, type, present.PresentId, present.PresentNum, {});
        case EnumItemType::Character:
            for (int i = 0; i < present.PresentNum; ++i)
                show(answer.UserCharacters.emplace_back(JoinCrew(visit, present, arrival)).Id);
            return;
        case EnumItemType::Ornament:
            for (int i = 0; i < present.PresentNum; ++i)
                show(answer.UserOrnaments.emplace_back(AddOrnament(visit, present, arrival)).Id);
            return;
        default: {
            auto& item = ItemOf(visit, present.PresentId);
            item.ItemNum += present.PresentNum;
            std::erase_if(answer.UserItems, [&](const auto& other) { return other.ItemId == item.ItemId; });
            answer.UserItems.push_back(item);
            AddShown(gifts.Shown, type, present.PresentId, present.PresentNum);
        }
    }
}

bool IsOpen(const LoginBonus& bonus) {
    const auto now = DateTime::UtcNow();
    return bonus.StartAt <= now && now < bonus.EndAt;
}
LoginBonusDays& DaysOf(Visit& visit, const std::string& bonusId) {
    auto& all = visit.player.LoginBonuses;
    const auto own = std::ranges::find(all, bonusId, &LoginBonusDays::BonusId);
    return own != all.end() ? *own : all.emplace_back(bonusId, 0, DateTime::MinValue);
}

}  // namespace

bool HasPresents(const Player& player) { return !std::ranges::all_of(player.Presents, HasExpired); }

// The newest come first. Expired ones are only out of sight for a year: the clock may be ahead.
PresentListPostDefaultResponse GetPresents(Visit& visit, const PresentListPostRequest& request) {
    SendPassGifts(visit);
    ReplaceWhatIsGone(visit);
    std::erase_if(visit.player.Presents, [](const auto& present) {
        return present.ExpireAt + platform::TimeSpan::FromDays(365) <= DateTime::UtcNow();
    });
    auto presents = std::vector(visit.player.Presents.rbegin(), visit.player.Presents.rend());
    const auto seen = std::ranges::find(presents, request.Id.value_or(""), &UserPresent::Id);
    if (seen != presents.end()) presents.erase(presents.begin(), seen + 1);
    std::erase_if(presents, HasExpired);  // not before: he may have seen the last one in time
    const size_t count = std::min(c_page, presents.size());
    PresentListPostDefaultResponse answer{.UserPresents = {presents.begin(), presents.begin() + count},
                                          .IsLast = count == presents.size()};
    for (auto& present : answer.UserPresents) present.Message = LocalText(visit, present.Message);
    if (count > 0) answer.LastPresentId = presents[count - 1].Id;
    return answer;
}

PresentReceivePostDefaultResponse ReceivePresents(Visit& visit, const PresentReceivePostRequest& request) {
    PresentReceivePostDefaultResponse answer;
    Gifts gifts;
    ReplaceWhatIsGone(visit);
    int refusal = c_expired;
    for (const auto& id : request.Ids) {
        auto& presents = visit.player.Presents;
        const auto found = std::ranges::find(presents, id, &UserPresent::Id);
        if (found == presents.end()) continue;
        if (const int hindrance = Hindrance(visit, *found)) {
            refusal = hindrance;
            continue;
        }
        const auto present = *found;
        presents.erase(found);
        Open(visit, present, gifts, answer);
        answer.UserPresentIds.push_back(id);
    }
    if (answer.UserPresentIds.empty()) throw RuleBroken{refusal};
    answer.UserParameter = visit.player.Wallet;
    answer.DisplayObtainInfos = std::move(gifts.Shown);
    return answer;
}

// ---- Coming back

bool HasLoginBonus(const Visit& visit) {
    const auto today = StartOfDay(visit);
    return std::ranges::any_of(visit.Table<LoginBonus>("login_bonuses"), [&](const LoginBonus& bonus) {
        const auto& all = visit.player.LoginBonuses;
        const auto own = std::ranges::find(all, bonus.Id, &LoginBonusDays::BonusId);
        return IsOpen(bonus) && (own == all.end() || own->LastDay != today);
    });
}

// After the last day a bonus begins anew.
LoginBonusReceivePostDefaultResponse ReceiveLoginBonus(Visit& visit, const LoginBonusReceivePostRequest&) {
    LoginBonusReceivePostDefaultResponse answer;
    Gifts gifts{.Note = "present_for_visit"};
    const auto today = StartOfDay(visit);
    const auto items = visit.Table<LoginBonusItem>("login_bonus_items");
    for (const auto& bonus : visit.Table<LoginBonus>("login_bonuses")) {
        auto& days = DaysOf(visit, bonus.Id);
        if (!IsOpen(bonus) || days.LastDay == today) continue;
        std::vector<LoginBonusItem> own;
        std::ranges::copy_if(items, std::back_inserter(own),
                             [&](const auto& item) { return item.LoginBonusId == bonus.Id; });
        if (own.empty()) continue;
        const int day = days.Count++ % static_cast<int>(own.size());
        days.LastDay = today;
        const auto& reward = own[day];
        SendPresent(visit, gifts, reward.ItemType.value_or(EnumItemType::Coin), reward.ItemId, reward.ItemNum,
                    reward.VignetteDeliveryParameterId);
        auto& shown = answer.ReceivedUserLoginBonuses.emplace_back(bonus.Id);
        for (const auto& item : own)
            shown.UserLoginBonusItems.push_back({item.Id, item.Days, item.Days <= reward.Days});
    }
    answer.AddPresentNum = gifts.Presents;
    return answer;
}

}  // namespace server
