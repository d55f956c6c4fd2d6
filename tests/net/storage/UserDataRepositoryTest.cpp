/*
 * Checks that loading teams into a store builds every row once, sets the index of the favourite
 * and makes sure a team is active. InitializeData has to come before Load, which throws otherwise.
 */
#include "net/storage/UserDataRepository.h"

#include <gtest/gtest.h>

namespace game::net {
namespace {

struct Team {
    bool isFavorite = false;
    bool IsActive = false;
    int builds = 0;
    void Build() { ++builds; }
    bool Favorite() const { return isFavorite; }
};
struct Teams {
    // Both indexes start at 5, which no case expects, so one that Load leaves alone is noticed.
    int favoriteIndex = 5;
    int ActiveIndex = 5;
    std::vector<Team> rows;
    void SetFavoriteIndex(int index) { favoriteIndex = index; }
    void SetAll(std::vector<Team> value) { rows = std::move(value); }
};

TEST(UserFormationRepository, OneTeamIsAlwaysActive) {
    struct {
        std::vector<Team> teams;
        int favorite, active;
    } const cases[] = {
        {{{}, {.isFavorite = true}, {.isFavorite = true}}, 1, 0},
        {{{}, {.IsActive = true}, {.IsActive = true}}, -1, 1},
        {{}, -1, 0},
    };
    for (const auto& [teams, favorite, active] : cases) {
        const auto repository = New<UserFormationRepository<Teams, Team>>();
        Teams store;
        EXPECT_THROW(repository->Load(store), InvalidOperationException);
        repository->InitializeData(teams);
        repository->Load(store);
        EXPECT_EQ(store.favoriteIndex, favorite);
        EXPECT_EQ(store.ActiveIndex, active);
        EXPECT_EQ(store.rows.size(), teams.size());
        for (const auto& row : store.rows) EXPECT_EQ(row.builds, 1);
        // With no teams the active index is 0 all the same and points at no row.
        if (!store.rows.empty()) EXPECT_TRUE(store.rows[static_cast<size_t>(active)].IsActive);
    }
}

}  // namespace
}  // namespace game::net
