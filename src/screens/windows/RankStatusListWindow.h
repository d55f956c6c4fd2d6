/*
 * Declares a window that receives one character and shows its gains as pairs of rank and text,
 * which can also be built without loading the view.
 */
#pragma once

#include "data/view/DetailEntries.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstCharacterRankContentReleases;
class MstDioramas;
class MstLeaderSkills;
class MstSkills;
}  // namespace game::data

namespace game::screens {

// What a character gains with each rank.
class RankStatusListViewController final : public CommonWindow {
public:
    struct Args {
        // Must not be null, since the text helpers use it unchecked. Sharing ownership keeps the
        // entry alive as long as the window.
        std::shared_ptr<data::CharacterDetailEntryModel> Character;
    };
    explicit RankStatusListViewController(Args args) : _args(std::move(args)) {}

    using StatusGroupList = std::vector<std::pair<int, std::string>>;  // a rank and its text, in order
    // Reads just the arguments and the tables and changes nothing in the window.
    StatusGroupList CreateStatusGroupList() const;

protected:
    Task<> ViewDidLoad() override;

private:
    std::string TextOf(const data::CharacterRankContentRelease& release) const;  // empty: nothing to tell
    std::string SkillName(const std::string& skillId) const;
    std::string LeaderSkillName(int rank) const;
    std::string VignetteName() const;

    const Args _args;
    Inject<data::MstCharacterRankContentReleases> _releases;
    Inject<data::MstSkills> _mstSkills;
    Inject<data::MstLeaderSkills> _mstLeaderSkills;
    Inject<data::MstDioramas> _mstDioramas;
};

}  // namespace game::screens
