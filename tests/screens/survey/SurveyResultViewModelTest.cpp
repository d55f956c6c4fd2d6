/*
 * Checks that reloading refills the very list a viewer already holds: a pointer taken earlier sees
 * two unselected clues in place of the one selected before.
 */
#include "screens/survey/SurveyResultViewModel.h"

#include <gtest/gtest.h>

namespace game::screens {
namespace {

TEST(SurveyResultViewModel, WhoShowsTheCluesSeesThoseThatWereDrawnAgain) {
    SurveyResultViewModel model;
    model.ClueList->push_back({.IsSelect = true});
    const auto shown = model.ClueList;
    model.UpdateReloadClueViewModel({{.Quality = 3}, {.Quality = 4}});
    EXPECT_EQ(shown->size(), 2u);
    EXPECT_FALSE(model.IsSelectClue());
    shown->back().IsSelect = true;
    EXPECT_TRUE(model.IsSelectClue());
}

}  // namespace
}  // namespace game::screens
