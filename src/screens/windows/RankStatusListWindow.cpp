/*
 * Builds the list of what one character gains by rank and shows it in a layout with a back button.
 * CreateStatusGroupList sorts the release rows, asks TextOf for the wording of each, and joins the
 * texts of a rank into one group. TextOf fills in names from the skill, leader skill and diorama
 * tables, and gives an empty text where the character gains nothing.
 */
#include "screens/windows/RankStatusListWindow.h"

#include <algorithm>
#include <tuple>

#include "data/master/CharacterAccessors.h"
#include "data/master/SkillAccessors.h"
#include "data/rows/SkillRows.h"
#include "framework/localization/Localization.h"
#include "screens/status/UILayoutRankStatusList.h"

namespace game::screens {

Task<> RankStatusListViewController::ViewDidLoad() {
    const auto layout =
        co_await UILayoutRankStatusList::Create(View()->GetSceneObject(), CreateStatusGroupList());
    if (!layout) co_return;
    layout->OnSelectedBackButton = [self = Ptr<RankStatusListViewController>(this)] {
        if (self) self->Close();
    };
}

auto RankStatusListViewController::CreateStatusGroupList() const -> StatusGroupList {
    // Pointers into the table avoid copying its rows, which must stay in place until the groups
    // are built.
    std::vector<const data::CharacterRankContentRelease*> releases;
    for (const auto& release : _releases->GetAll()) releases.push_back(&release);
    // Grouping below looks just at the last group, so rows of one rank have to be neighbours; the
    // id settles their order within it.
    std::ranges::sort(releases, {}, [](const auto* release) { return std::tie(release->Rank, release->Id); });

    StatusGroupList groups;
    for (const auto* release : releases) {
        const auto text = TextOf(*release);
        // Skipped before a group is made, so a rank with nothing to tell doesn't appear.
        if (text.empty()) continue;
        // Rows of ranks 1, 1 and 2 give two groups, the first with two lines.
        if (groups.empty() || groups.back().first != release->Rank) {
            groups.emplace_back(release->Rank, text);
        } else {
            groups.back().second += "\n" + text;
        }
    }
    return groups;
}

std::string RankStatusListViewController::TextOf(const data::CharacterRankContentRelease& release) const {
    using enum data::EnumCharacterRankContent;
    const auto& character = _args.Character->CharacterVariant.GetCharacter();
    const auto& key = release.ContentNameTextId;
    const int rank = release.Rank;
    switch (static_cast<data::EnumCharacterRankContent>(release.Content)) {
        case ReleaseSkill:
            return Localization::Get(key, rank, SkillName(character.SubParam().SkillId));
        case ReleaseLeaderSkill:
            // Empty when no leader skill is usable at this rank.
            return LeaderSkillName(rank).empty() ? std::string()
                                                 : Localization::Get(key, rank, LeaderSkillName(rank));
        case ReleaseVignette:
            return Localization::Get(key, VignetteName());
        case UnlockPopDungeon:
            return character.GachaLimitedFlag ? Localization::Get(key, rank) : std::string();
        case EnhanceSkill:
            return Localization::Get(key, rank, SkillName(character.SubParam().EnhancedSkillId));
        case EnhanceLeaderSkill:
            return LeaderSkillName(rank).empty() ? std::string()
                                                 : Localization::Get(key, LeaderSkillName(rank));
    }
    // Contents without a case of their own have a text that takes no values.
    return Localization::Get(key);
}

std::string RankStatusListViewController::SkillName(const std::string& skillId) const {
    return Localization::Get(_mstSkills->Get(skillId)->SkillNameTextId);
}
std::string RankStatusListViewController::LeaderSkillName(int rank) const {
    const auto& character = _args.Character->CharacterVariant.GetCharacter();
    const auto* skill = _mstLeaderSkills->GetUsable(character.LeaderSkillId, rank);
    return skill ? Localization::Get(skill->LeaderSkillNameTextId) : std::string();
}
std::string RankStatusListViewController::VignetteName() const {
    const auto& variant = _args.Character->CharacterVariant;
    // The count has at least two digits, so 3 ends the name in _03. A variant without an element
    // uses Unknown.
    return Format("UI_E_{0}_{1:d2}", EnumText(variant.ElementType.value_or(EnumElementType::Unknown)),
                  _mstDioramas->Get(variant.DioramaId())->CharacterAnchorCount);
}

}  // namespace game::screens
