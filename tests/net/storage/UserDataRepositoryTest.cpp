#include "net/storage/UserDataRepository.h"

#include <gtest/gtest.h>

namespace game::net {
namespace {

struct Team {
    bool Favorite = false;
    bool IsActive = false;
    int builds = 0;
    void Build() { ++builds; }
};
struct Teams {
    using Rows = std::vector<std::shared_ptr<Team>>;
    int FavoriteIndex = 5;
    int activeIndex = 5;
    Rows rows;
    void SetAll(Rows value) { rows = std::move(value); }
};

TEST(UserFormationRepository, OneTeamIsAlwaysActive) {
    struct {
        std::vector<Team> teams;
        int favorite, active;
    } const cases[] = {
        {{{}, {.Favorite = true}, {.Favorite = true}}, 1, 0},
        {{{}, {.IsActive = true}, {.IsActive = true}}, -1, 1},
        {{}, -1, 0},
    };
    for (const auto& [teams, favorite, active] : cases) {
        Teams::Rows rows;
        for (const auto& team : teams) rows.push_back(std::make_shared<Team>(team));
        const auto repository = New<UserFormationRepository<Teams, std::shared_ptr<Team>>>();
        Teams store;
        EXPECT_THROW(repository->Load(store), InvalidOperationException);
        repository->InitializeData(rows);
        repository->Load(store);
        EXPECT_EQ(store.FavoriteIndex, favorite);
        EXPECT_EQ(store.activeIndex, active);
        EXPECT_EQ(store.rows.size(), teams.size());
        for (const auto& row : rows) EXPECT_EQ(row->builds, 1);
        if (!rows.empty()) EXPECT_TRUE(rows[static_cast<size_t>(active)]->IsActive);
    }
}

}  // namespace
}  // namespace game::net
