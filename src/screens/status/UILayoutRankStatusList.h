#pragma once

#include "data/rows/CharacterRows.h"
#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
class Rectangle;
}  // namespace platform
namespace game::ui {
class UIButton;
class UIStatusRank;
}  // namespace game::ui

namespace game::screens {

// One line of what a rank brings; the screen joins those of a rank.
struct RankStatusListInfo {
    int Rank = 0;
    data::EnumCharacterRankContent RankContent = {};
    std::string RankTextId;
};

// The dialog that tells, rank by rank, what a character gains.
class UILayoutRankStatusList final : public CancellationComponent {
public:
    using StatusGroupList = std::vector<std::pair<int, std::string>>;  // a rank and its text, in order

    static Task<Ptr<UILayoutRankStatusList>> Create(Ptr<SceneObject> parent, StatusGroupList statusGroupList);
    void Setup(const StatusGroupList& statusGroupList);

    std::function<void()> OnSelectedBackButton;  // by the back key too

protected:
    void OnDestroyed() override;

private:
    Task<> AddRows(StatusGroupList statusGroupList);

    Serialized<Label> _title{"title"};
    Serialized<ui::UIButton> _backButton{"backButton"};
    Serialized<Rectangle> _scrollParent{"scrollParent"};  // lays out its rows
    std::shared_ptr<void> _backBinding;
};

class UIPartsRankStatusListCell final : public CancellationComponent {
public:
    void Setup(int rank, std::string_view detail);

private:
    Serialized<ui::UIStatusRank> _rank{"rank"};
    Serialized<Label> _detail{"detail"};
};

}  // namespace game::screens
