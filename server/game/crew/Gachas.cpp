#include "server/game/crew/Gachas.h"

#include <algorithm>
#include <cmath>
#include <random>
#include <set>

#include "data/rows/GeneralRows.h"
#include "data/rows/OrnamentRows.h"
#include "platform/text/Format.h"
#include "server/game/Belongings.h"
#include "server/game/rewards/Missions.h"
#include "server/game/survey/Prizes.h"

namespace server {

using namespace game::data;
using platform::DateTime, platform::TimeSpan;

namespace {

constexpr const char* c_ticket = "Item_09_ticket";
constexpr const char* c_wish = "Item_12_wish";
constexpr int c_drawsForWish = 100;
constexpr int c_featuredWeight = 2;  // so much as often comes whom a gacha presents
constexpr int c_chosenWeight = 4;    // or the player has chosen
constexpr size_t c_mostChosen = 5;   // as many as stand on the board
constexpr int c_goodRank = 3;
constexpr const char* c_first = "First";

const DateTime c_firstDay(2024, 3, 1);
const DateTime c_lastDay(2999, 1, 1);

// ---- What there is

GachaButton Button(const std::string& gachaId, EnumGachaButtonPosition position, int drawCount,
                   EnumGachaCostType cost, int price = 0, int limitADay = 0) {
    GachaButton button{.CostType = cost,
                       .ButtonPosition = position,
                       .GachaButtonId = gachaId + "_" + game::EnumText(position),
                       .GachaId = gachaId,
                       .DrawCount = drawCount,
                       .CostNum = price};
    if (limitADay > 0) {
        button.PolicyType = EnumGachaPolicyType::OneDayLimit;
        button.LimitPlayCount = limitADay;
    }
    return button;
}

// With so many stars somebody comes out of a shell.
int RankOf(const Character& kind) { return kind.Rarity + 1; }

std::vector<GachaVignetteItem> Standing(const Visit& visit, const std::vector<const char*>& characterIds) {
    const auto kinds = visit.Table<Character>("characters");
    std::vector<GachaVignetteItem> items;
    for (const char* id : characterIds) {
        const auto kind = std::ranges::find(kinds, id, &Character::CharacterId);
        items.push_back({.VignetteItemType = static_cast<int>(EnumVignetteItemType::Character),
                         .VignetteItemId = id,
                         .VignetteItemRank = kind == kinds.end() ? 1 : RankOf(*kind),
                         .VignetteItemLevel = 1,
                         .DioramaHoleId = static_cast<int>(items.size())});
    }
    return items;
}

Gacha Describe(const Visit& visit, const std::string& id, const std::vector<const char*>& featured) {
    Gacha gacha;
    gacha.GachaId = id;
    gacha.Name = LocalText(visit, "name_gacha_" + id);
    gacha.Description = LocalText(visit, "desc_gacha_" + id);
    gacha.BannerFrameUrl = "banner/" + id + ".png";
    gacha.StartAt = c_firstDay;
    gacha.EndAt = c_lastDay;
    gacha.Vignette = {"DR_Gacha", Standing(visit, featured)};
    gacha.BackgroundAssetName = id;
    gacha.GachaInfoUrl = "gacha/" + id + ".html";
    return gacha;
}

// A new one every week.
DateTime EndOfWeek() {
    const auto days = static_cast<int64_t>((DateTime::UtcNow() - c_firstDay).TotalDays());
    return c_firstDay + TimeSpan::FromDays(static_cast<double>((days / 7 + 1) * 7));
}

// As the game gets them, but for what is the player's own.
std::vector<Gacha> AllGachas(const Visit& visit) {
    using enum EnumGachaButtonPosition;
    using enum EnumGachaCostType;

    auto kites = Describe(visit, "Kite", {"CH_KiteDancer", "CH_WickImp", "CH_VeilCat"});
    kites.EndAt = EndOfWeek();
    kites.CutInCharacterId = "CH_KiteDancer";
    kites.EffectAssetName = "Gacha_Kite";
    kites.EnableMileage = true;
    kites.GachaButtons = {Button("Kite", Left, 1, Free, 0, 1), Button("Kite", Center, 1, Diamond, 50),
                          Button("Kite", Right, 10, Diamond, 500)};

    auto wish = Describe(visit, "Wish",
                         {"CH_BellCaptain", "CH_PearlWitch", "CH_KilnKnight", "CH_InkScribe", "CH_ReedPiper",
                          "CH_CinderFox", "CH_DuskMoth"});
    wish.IsSelectable = true;
    wish.SelectableVignetteItems = std::exchange(wish.Vignette->VignetteItems, {});
    wish.EnableMileage = true;
    wish.GachaButtons = {Button("Wish", Center, 1, Diamond, 50), Button("Wish", Right, 10, Diamond, 500)};

    auto film = Describe(visit, "Film", {"CH_SunPuff", "CH_MossHare", "CH_PebbleSmith"});
    film.GachaButtons = {Button("Film", Center, 1, Ad, 0, 3)};

    return {std::move(kites), std::move(wish), std::move(film)};
}

// For who has never opened a shell.
Gacha FirstGacha(const Visit& visit) {
    auto first = Describe(visit, c_first, {"CH_FernArcher"});
    first.GachaButtons = {Button(c_first, EnumGachaButtonPosition::Center, 1, EnumGachaCostType::Free)};
    return first;
}

// ---- For one player

server::GachaPlays& PlaysOf(Visit& visit, const std::string& buttonId) {
    auto& all = visit.player.GachaPlays;
    auto plays = std::ranges::find(all, buttonId, &server::GachaPlays::ButtonId);
    if (plays == all.end()) plays = all.insert(all.end(), {buttonId});
    if (const auto today = StartOfDay(visit); plays->Day != today) *plays = {buttonId, 0, today};
    return *plays;
}

// Tickets are taken first. What is for nothing has a mark.
std::vector<GachaButton> ButtonsFor(Visit& visit, const Gacha& gacha) {
    auto buttons = gacha.GachaButtons;
    for (auto& button : buttons) {
        button.PlayCount = PlaysOf(visit, button.GachaButtonId).Count;
        button.IsDrawBadge = button.IsFree() && button.PlayCount < button.LimitPlayCount;
        button.UseGeneralTicket = button.CostType == EnumGachaCostType::Diamond &&
                                  ItemOf(visit, c_ticket).ItemNum >= button.DrawCount;
    }
    return buttons;
}

std::vector<std::string> ChosenIn(const Visit& visit, const std::string& gachaId) {
    const auto& all = visit.player.ChosenShells;
    const auto chosen = std::ranges::find(all, gachaId, &ChosenShells::GachaId);
    return chosen == all.end() ? std::vector<std::string>() : chosen->CharacterIds;
}

bool HasOpenedShells(const Visit& visit) {
    const auto& lessons = visit.player.Tutorial.ConfirmedFreeTutorials;
    return std::ranges::find(lessons, EnumTutorialFree::Gacha) != lessons.end();
}

Gacha Find(const Visit& visit, const std::string& gachaId) {
    auto all = AllGachas(visit);
    if (!HasOpenedShells(visit)) all.push_back(FirstGacha(visit));
    const auto gacha = std::ranges::find(all, gachaId, &Gacha::GachaId);
    if (gacha == all.end()) Refuse<game::net::GachaNotOpenException>();
    return *gacha;
}

// Whoever lives on the islands may come, with the weight against those of all others, and with so many stars.
struct Prize {
    Character Kind;
    int Weight;
    int Rank;
};
std::vector<Prize> PrizesOf(const Visit& visit, const Gacha& gacha) {
    const auto chosen = ChosenIn(visit, gacha.GachaId);
    std::vector<Prize> prizes;
    for (const auto& kind : visit.Table<Character>("characters")) {
        int weight = static_cast<int>(kind.StageDropWeight);
        if (kind.CharacterId == gacha.CutInCharacterId) weight *= c_featuredWeight;
        if (std::ranges::find(chosen, kind.CharacterId) != chosen.end()) weight *= c_chosenWeight;
        if (weight > 0) prizes.push_back({kind, weight, RankOf(kind)});
    }
    if (gacha.GachaId == c_first) {
        std::erase_if(prizes, [&](const Prize& prize) {
            return prize.Kind.CharacterId != gacha.Vignette->VignetteItems.front().VignetteItemId;
        });
    }
    return prizes;
}

// ---- Draws

Prize Roll(std::vector<Prize> prizes, int lowestRank) {
    std::erase_if(prizes, [lowestRank](const Prize& prize) { return prize.Rank < lowestRank; });
    static std::mt19937 s_random{std::random_device()()};
    std::vector<int> weights;
    for (const auto& prize : prizes) weights.push_back(prize.Weight);
    return prizes[std::discrete_distribution<size_t>(weights.begin(), weights.end())(s_random)];
}

// Whoever has a thing of his own comes with it. Without room it waits among the presents.
void BringOwnThing(Visit& visit, const Character& kind, GachaDrawResult& result) {
    const auto rows = visit.Table<Ornament>("ornaments");
    const auto own = std::ranges::find(rows, kind.CharacterId, &Ornament::TriggerCharacterId);
    if (own == rows.end()) return;
    if (IsFull(visit, EnumItemType::Ornament)) {
        Gifts gifts{.Note = "present_for_find"};
        return SendPresent(visit, gifts, EnumItemType::Ornament, own->OrnamentId, 1, {});
    }
    const auto& shelf = visit.player.Ornaments;
    result.IsNewBonusOrnament =
        std::ranges::find(shelf, own->OrnamentId, &UserOrnament::OrnamentId) == shelf.end();
    result.BonusUserOrnament = FindOrnament(visit, own->OrnamentId);
    result.BonusDisplayObtainInfo = DisplayObtainInfo{.ItemType = EnumItemType::Ornament,
                                                      .MasterId = own->OrnamentId,
                                                      .ItemNum = 1,
                                                      .UniqueId = result.BonusUserOrnament->Id};
}

GachaDrawResult Open(Visit& visit, const Prize& prize) {
    auto& crew = visit.player.Characters;
    const auto& id = prize.Kind.CharacterId;
    const bool isNew =
        std::ranges::count(crew, id, &UserCharacter::CharacterId) == 0 &&
        std::ranges::count(visit.player.BookCharacters, id, &UserPictureBookCharacter::CharacterId) == 0;
    FindCompanion(visit, prize.Kind);
    crew.back().Rank = prize.Rank;
    GachaDrawResult result{.ItemType = EnumItemType::Character,
                           .UserCharacter = crew.back(),
                           .IsNew = isNew,
                           .DisplayObtainInfo = DisplayObtainInfo{.ItemType = EnumItemType::Character,
                                                                  .MasterId = prize.Kind.CharacterId,
                                                                  .ItemNum = 1,
                                                                  .UniqueId = crew.back().Id}};
    BringOwnThing(visit, prize.Kind, result);
    return result;
}

void Pay(Visit& visit, const GachaButton& button, const GachaDrawPostRequest& request) {
    auto& wallet = visit.player.Wallet;
    if (button.IsAd()) {
        if (!request.IsAdSkip.value_or(false)) {
            TakeAd(visit, "Gacha", request.GachaId, request.VerificationId.value_or(""),
                   request.VerificationDigest.value_or(""));
        } else if (!wallet.IsEnableAdSkip(Utc(DateTime::UtcNow()))) {
            Refuse<game::net::AdSkipOutOfTermException>();
        }
    } else if (request.UseGeneralTicket) {
        auto& tickets = ItemOf(visit, c_ticket).ItemNum;
        if (!button.UseGeneralTicket) Refuse<game::net::GachaNotEnoughCostException>();
        tickets -= button.DrawCount;
    } else if (!button.IsFree()) {
        PayDiamonds(wallet, button.CostNum);
    }
}

}  // namespace

GachaListGetDefaultResponse GetGachas(Visit& visit, const GachaListGetRequest&) {
    GachaListGetDefaultResponse list;
    list.Gachas = HasOpenedShells(visit) ? AllGachas(visit) : std::vector{FirstGacha(visit)};
    for (auto& gacha : list.Gachas) {
        gacha.GachaButtons = ButtonsFor(visit, gacha);
        std::erase_if(gacha.GachaButtons, [](const GachaButton& button) {  // it comes back tomorrow
            return button.IsFree() && button.HasLimit() && button.PlayCount >= button.LimitPlayCount;
        });
        gacha.MileageMax = c_drawsForWish;
        const auto chosen = ChosenIn(visit, gacha.GachaId);
        for (int hole = 0; hole < static_cast<int>(chosen.size()); ++hole) {
            const auto item = std::ranges::find(gacha.SelectableVignetteItems, chosen[hole],
                                                &GachaVignetteItem::VignetteItemId);
            if (item == gacha.SelectableVignetteItems.end()) continue;
            gacha.Vignette->VignetteItems.push_back(*item);
            gacha.Vignette->VignetteItems.back().DioramaHoleId = hole;
        }
    }
    list.UserMileagePointItem = ItemOf(visit, c_wish);
    return list;
}

bool HasFreeShell(Visit& visit) {
    return HasOpenedShells(visit) && std::ranges::any_of(AllGachas(visit), [&](const Gacha& gacha) {
               return std::ranges::any_of(ButtonsFor(visit, gacha), &GachaButton::IsDrawBadge);
           });
}

// The last of ten is a good one. The hundredth shell of all brings the best of the gacha.
GachaDrawPostDefaultResponse DrawGacha(Visit& visit, const GachaDrawPostRequest& request) {
    const auto gacha = Find(visit, request.GachaId);
    const auto buttons = ButtonsFor(visit, gacha);
    const auto button = std::ranges::find(buttons, request.GachaButtonId, &GachaButton::GachaButtonId);
    if (button == buttons.end()) Refuse<game::net::GachaCantNotDrawException>();
    if (button->HasLimit() && button->PlayCount >= button->LimitPlayCount)
        Refuse<game::net::GachaLimitPlayException>();
    if (IsFull(visit, EnumItemType::Character)) Refuse<game::net::ItemNotReceiveByOverLimitException>();
    Pay(visit, *button, request);
    ++PlaysOf(visit, button->GachaButtonId).Count;
    CountShellsForMissions(visit, button->DrawCount);

    const auto prizes = PrizesOf(visit, gacha);
    GachaDrawPostDefaultResponse draw;
    for (int i = 1; i <= button->DrawCount; ++i) {
        int lowestRank = i == 10 ? c_goodRank : 0;
        if (auto& wishes = ItemOf(visit, c_wish).ItemNum; gacha.EnableMileage) {
            if (++wishes >= c_drawsForWish) {
                wishes -= c_drawsForWish;
                lowestRank = std::ranges::max(prizes, {}, &Prize::Rank).Rank;
            }
        }
        draw.DrawResults.push_back(Open(visit, Roll(prizes, lowestRank)));
    }
    draw.GachaButtons = ButtonsFor(visit, gacha);
    draw.UserParameter = visit.player.Wallet;
    draw.UserTicketItem = ItemOf(visit, c_ticket);
    draw.UserMileagePointItem = ItemOf(visit, c_wish);
    if (!HasOpenedShells(visit)) {
        visit.player.Tutorial.ConfirmedFreeTutorials.push_back(EnumTutorialFree::Gacha);
        visit.player.Tutorial.TutorialGachaMasterCharacterId = visit.player.Characters.back().CharacterId;
    }
    return draw;
}

GachaRateInfoPostDefaultResponse GetOdds(Visit& visit, const GachaRateInfoPostRequest& request) {
    const auto gacha = Find(visit, request.GachaId);
    const auto prizes = PrizesOf(visit, gacha);
    int sum = 0;
    for (const auto& prize : prizes) sum += prize.Weight;
    std::string rows;
    for (const auto& prize : prizes) {
        const auto tenths = std::lround(1000.0 * prize.Weight / sum);
        const auto share =
            platform::FormatLeniently(LocalText(visit, "cmn_mes_tenths"), tenths / 10, tenths % 10);
        rows += "<p>" +
                platform::FormatLeniently(LocalText(visit, "cmn_mes_colon"),
                                          LocalText(visit, prize.Kind.NameTextId), share) +
                "</p>";
    }
    return {"<html><body><h1>" + gacha.Name + "</h1>" + rows + "</body></html>"};
}

EmptyResponse ChooseFeatured(Visit& visit, const GachaSelectCharacterPostRequest& request) {
    const auto candidates = Find(visit, request.GachaId).SelectableVignetteItems;
    const auto& ids = request.SelectedCharacterIds;
    if (ids.size() > c_mostChosen || std::set(ids.begin(), ids.end()).size() != ids.size())
        Refuse<game::net::GachaCantNotDrawException>();
    for (const auto& id : ids) {
        if (std::ranges::find(candidates, id, &GachaVignetteItem::VignetteItemId) == candidates.end())
            Refuse<game::net::GachaCantNotDrawException>();
    }
    auto& all = visit.player.ChosenShells;
    std::erase_if(all, [&](const ChosenShells& chosen) { return chosen.GachaId == request.GachaId; });
    all.push_back({request.GachaId, request.SelectedCharacterIds});
    return {};
}

}  // namespace server
