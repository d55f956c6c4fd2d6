#include "server/game/crew/PictureBooks.h"

#include <algorithm>
#include <set>

#include "data/rows/PictureBookRows.h"
#include "platform/collection/Sort.h"
#include "server/game/Belongings.h"
#include "server/game/events/Events.h"

namespace server {

using namespace game::data;

namespace {

constexpr int c_unknownBook = 1;

// ---- whom the player has met

// Gives true when the entry tells more than before. Without an element it stands for any.
template <class Entry, class Detail>
bool Note(Entry& entry, Detail detail) {
    entry.CaptureMaxRank = std::max(entry.CaptureMaxRank, detail.Rank);
    for (auto& known : entry.Details) {
        auto raised = known;
        raised.Rank = detail.Rank;
        if (!(raised == detail)) continue;
        if (known.Rank >= detail.Rank) return false;
        known.Rank = detail.Rank;
        return true;
    }
    entry.Details.push_back(std::move(detail));
    return true;
}

template <class Entry>
Entry& EntryOf(std::vector<Entry>& entries, std::string Entry::*id, const std::string& masterId) {
    const auto known = std::ranges::find(entries, masterId, id);
    if (known != entries.end()) return *known;
    auto& entry = entries.emplace_back();
    entry.*id = masterId;
    entry.HasNewBadge = true;
    return entry;
}

template <class Entry>
std::vector<Entry> Only(const std::vector<Entry>& entries, std::string Entry::*id,
                        const std::set<std::string>& changed) {
    std::vector<Entry> news;
    for (const auto& entry : entries) {
        if (changed.contains(entry.*id)) news.push_back(entry);
    }
    return news;
}

// ---- how far a sea is surveyed

struct Scene {
    PictureBookVignette row;
    std::vector<PictureBookVignetteItem> items;
    std::vector<std::string> found;  // of the items, as the scene wants them
    bool isOpen = false;

    bool IsNormal() const { return row.Category == EnumPictureBookVignetteCategory::Normal; }
    bool IsComplete() const { return found.size() == items.size(); }
};

bool IsFound(const Player& player, const PictureBookVignette& scene, const PictureBookVignetteItem& item) {
    const auto has = [&](const auto& entries, auto id, const auto&... asked) {
        const auto entry = std::ranges::find(entries, item.VignetteItemId, id);
        return entry != entries.end() && entry->IsDiscovered(scene.Rank, item.VignetteColorFlag, asked...);
    };
    return item.VignetteItemType == EnumVignetteItemType::Character
               ? has(player.BookCharacters, &UserPictureBookCharacter::CharacterId, scene.ElementType)
               : has(player.BookOrnaments, &UserPictureBookOrnament::OrnamentId);
}

// A scene opens when everybody in the one before is found.
std::vector<Scene> ScenesOf(const Visit& visit, const std::string& bookId) {
    const auto items = visit.Table<PictureBookVignetteItem>("picture_book_vignette_items");
    std::vector<Scene> scenes;
    for (const auto& row : visit.Table<PictureBookVignette>("picture_book_vignettes")) {
        if (row.PictureBookId == bookId) scenes.push_back({.row = row});
    }
    platform::StableSort(scenes, [](const Scene& a, const Scene& b) {
        return std::tie(a.row.Category, a.row.PriorityAsc) < std::tie(b.row.Category, b.row.PriorityAsc);
    });
    const Scene* before = nullptr;
    for (auto& scene : scenes) {
        for (const auto& item : items) {
            if (item.PictureBookVignetteId != scene.row.Id) continue;
            scene.items.push_back(item);
            if (IsFound(visit.player, scene.row, item)) scene.found.push_back(item.VignetteItemId);
        }
        const bool isWithBefore = before && before->IsNormal() && scene.IsNormal() &&
                                  before->row.PriorityAsc == scene.row.PriorityAsc;
        scene.isOpen = !before || (before->isOpen && (before->IsComplete() || isWithBefore));
        before = &scene;
    }
    return scenes;
}

void Count(const Scene& scene, UserPictureBook& book, size_t& found, size_t& all) {
    if (!scene.IsNormal()) return;
    all += scene.items.size();
    if (!scene.isOpen) return;
    found += scene.found.size();
    for (const auto& item : scene.items) {
        if (std::ranges::find(scene.found, item.VignetteItemId) == scene.found.end()) continue;
        ++(item.VignetteItemType == EnumVignetteItemType::Character ? book.CharacterCapturedCount
                                                                    : book.OrnamentCapturedCount);
    }
}

void Survey(const Visit& visit, UserPictureBook& book) {
    size_t found = 0, all = 0;
    book.CharacterCapturedCount = book.OrnamentCapturedCount = 0;
    for (const auto& scene : ScenesOf(visit, book.PictureBookId)) Count(scene, book, found, all);
    book.AfterSurveyRate = all == 0 ? 0 : static_cast<int>(100 * found / all);
}

}  // namespace

std::vector<UserPictureBookCharacter> MeetCharacters(Visit& visit) {
    auto& entries = visit.player.BookCharacters;
    std::set<std::string> changed;
    for (const auto& own : visit.player.Characters) {
        auto& entry = EntryOf(entries, &UserPictureBookCharacter::CharacterId, own.CharacterId);
        const int color = own.ColorFlag ? 1 : 0;
        const bool isNews = Note(entry, UserPictureBookCharacterDetail{{}, color, own.Rank});
        if (Note(entry, UserPictureBookCharacterDetail{own.ElementType, color, own.Rank}) || isNews)
            changed.insert(own.CharacterId);
    }
    return Only(entries, &UserPictureBookCharacter::CharacterId, changed);
}
std::vector<UserPictureBookOrnament> MeetOrnaments(Visit& visit) {
    auto& entries = visit.player.BookOrnaments;
    std::set<std::string> changed;
    for (const auto& own : visit.player.Ornaments) {
        auto& entry = EntryOf(entries, &UserPictureBookOrnament::OrnamentId, own.OrnamentId);
        if (Note(entry, UserPictureBookOrnamentDetail{own.ColorFlag ? 1 : 0, own.Rank}))
            changed.insert(own.OrnamentId);
    }
    return Only(entries, &UserPictureBookOrnament::OrnamentId, changed);
}

std::vector<UserPictureBook> SurveyBooks(Visit& visit) {
    const auto areas = ReachedAreas(visit);
    auto& books = visit.player.Books;
    std::vector<UserPictureBook> news;
    for (const auto& row : visit.Table<PictureBook>("picture_books")) {
        if (!areas.contains(row.WorldMapAreaId)) continue;
        auto book = std::ranges::find(books, row.Id, &UserPictureBook::PictureBookId);
        const bool isNew = book == books.end();
        const bool isOver = row.EndAt <= platform::DateTime::UtcNow();
        if (isNew && (isOver || (row.Category == EnumPictureBookCategory::Event && !IsFeastOpen(visit))))
            continue;
        if (isNew) book = books.insert(book, {.PictureBookId = row.Id});
        const auto before = *book;
        Survey(visit, *book);
        book->IsHistory = isOver;
        if (!isNew && before == *book) continue;
        auto& told = news.emplace_back(*book);  // what the player got and filled, the game knows
        told.UserPictureBookRewards.clear();
        told.UserPictureBookVignettes.clear();
    }
    return news;
}

UserPictureBookProgress BookProgress(const Visit& visit) {
    const auto& player = visit.player;
    return {.CompletedCount =
                static_cast<int>(std::ranges::count_if(player.Books, &UserPictureBook::IsCompleted)),
            .CharacterCount = static_cast<int>(player.BookCharacters.size()),
            .OrnamentCount = static_cast<int>(player.BookOrnaments.size())};
}

EmptyResponse ReadBookEntry(Visit& visit, const PictureBookReadContentsPostRequest& request) {
    const auto read = [&request](auto& entries, auto id) {
        const auto entry = std::ranges::find(entries, request.VignetteItemId, id);
        if (entry != entries.end()) entry->HasNewBadge = false;
    };
    if (request.VignetteItemType == EnumVignetteItemType::Character) {
        read(visit.player.BookCharacters, &UserPictureBookCharacter::CharacterId);
    } else {
        read(visit.player.BookOrnaments, &UserPictureBookOrnament::OrnamentId);
    }
    return {};
}

PictureBookUpdateAreaPostDefaultResponse UpdateBookArea(Visit& visit,
                                                        const PictureBookUpdateAreaPostRequest& request) {
    auto& books = visit.player.Books;
    const auto book = std::ranges::find(books, request.PictureBookId, &UserPictureBook::PictureBookId);
    if (book == books.end()) throw RuleBroken{c_unknownBook};
    Survey(visit, *book);
    book->BeforeSurveyRate = book->AfterSurveyRate;

    Gifts gifts{.Note = "present_for_book"};
    auto& known = book->UserPictureBookVignettes;
    for (const auto& scene : ScenesOf(visit, book->PictureBookId)) {
        if (!scene.isOpen) continue;
        auto own = std::ranges::find(known, scene.row.Id, &UserPictureBookVignette::PictureBookVignetteId);
        if (own == known.end()) own = known.insert(own, {.PictureBookVignetteId = scene.row.Id});
        own->PerformedVignetteItemIds = scene.found;
        if (!scene.IsComplete() || std::exchange(own->CompleteFlag, 1) != 0 || !scene.row.ExistsReward())
            continue;
        SendPresent(visit, gifts, scene.row.ItemType.value_or(EnumItemType::Coin), scene.row.ItemId,
                    scene.row.ItemNum, scene.row.VignetteDeliveryParameterId);
    }
    auto& rewards = book->UserPictureBookRewards;
    for (const auto& row : visit.Table<PictureBookReward>("picture_book_rewards")) {
        const bool isDue =
            row.PictureBookId == book->PictureBookId && row.RequiredSurveyRate <= book->AfterSurveyRate;
        if (!isDue ||
            std::ranges::find(rewards, row.Id, &UserPictureBookReward::PictureBookRewardId) != rewards.end())
            continue;
        rewards.push_back({row.RewardType, row.Id, platform::DateTime::UtcNow()});
        if (row.IsBonusBuff()) continue;
        SendPresent(visit, gifts, row.GetRewardItemTypeOrDefault(), row.GetRewardItemIdOrDefault(),
                    row.ItemNum.value_or(1),
                    row.VignetteVariant.value_or(VignetteVariant()).VignetteDeliveryParameterId);
    }
    return {.UserPictureBook = *book, .UserParameter = visit.player.Wallet, .AddPresentNum = gifts.Presents};
}

}  // namespace server
