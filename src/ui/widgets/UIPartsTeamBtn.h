#pragma once

#include "assets/loader/AssetReference.h"
#include "data/records/UserFormation.h"
#include "framework/async/AsyncFlow.h"
#include "ui/lists/RZUICollectionViewCell.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Label;
class Timeline;
}  // namespace platform

// The player's teams as buttons.
namespace game::ui {

class ExSwitchButton;
class UIElement;
class UIPlacementIcon;

// What a button tells of a team. A team without a leader counts as empty.
struct TeamListInfo {
    struct IconInfo {
        std::string UniqueId;     // of the player's copy
        std::string CharacterId;  // of its kind
        EnumElementType Element = EnumElementType::Unknown;
        int Rarity = 0;
        int Rank = 0;
        assets::AssetReferenceRef IconAssetReference, ElementAssetReference;  // given by the owner, or loaded
        bool IsClolorDiff = false;
        bool IsNgCharacter = false;  // the coming quest doesn't admit it

        bool operator==(const IconInfo&) const = default;
    };

    int Index = 0;  // among the player's teams
    int AvgLevel = 0;
    int TotalAtk = 0, TotalDef = 0;
    std::vector<IconInfo> IconInfos;  // the leader first
    assets::AssetReferenceRef EmptyElementAssetReference;

    TeamListInfo() = default;
    TeamListInfo(int index, const data::UserFormation& formation,
                 const std::vector<std::string>& ngCharacterList = {});
    EnumElementType Element() const {
        return IconInfos.empty() ? EnumElementType::Unknown : IconInfos.front().Element;
    }
};

class UIPartsTeamBtn final : public RZUICollectionViewCell {
public:
    using RZUICollectionViewCell::Setup;
    void Setup(const TeamListInfo& info, bool enableIconButton);
    void ChangeSelected(bool enable);
    void EnableFavorite(bool enable, bool isImmediate);  // at once, or else with its animation

    std::function<void(DioramaPlacementType type, const std::string& uniqueId)> OnCharacterTap;

private:
    Task<> PlaySelection(Ptr<Timeline> timeline, CancellationToken latest);
    void SetElement(EnumElementType element, const assets::AssetReferenceRef& sprite);
    void ShowMember(UIPlacementIcon& icon, const TeamListInfo::IconInfo& info, bool enableButton);

    Serialized<Image> _elementFrame{"elementFrame"};
    Serialized<Label> _number{"number"};
    Serialized<UIElement> _element{"element", Optional};
    Serialized<std::vector<UIPlacementIcon>> _iconList{"iconList"};
    Serialized<ExSwitchButton> _favorite{"favorite"};
    Serialized<Label> _level{"level"};
    Serialized<Timeline> _offToOnTimeline{"offToOnTimeline"}, _onToOffTimeline{"onToOffTimeline"};
    AsyncFlow::CancellableTaskTokenSource _selection;
    bool _hasFavoriteButton = false;
};

// Dims the members of a team that the coming quest doesn't admit.
class UIPartsTeamBtnCondition final : public CancellationComponent {
public:
    void Setup(const TeamListInfo& info);

private:
    Serialized<SceneObject> _rootObject{"rootObject", Optional};
    Serialized<std::vector<SceneObject>> _fades{"fades"};  // of each member
};

// The number of a team, in the colour of its element.
class FormationIconUI final : public CancellationComponent {
public:
    Task<> SetupTeamNumIcon(EnumElementType element, int teamNum, CancellationToken token = {});

private:
    Serialized<Image> _teamNumIcon{"teamNumIcon"};
    PictureSlot _picture;
};

}  // namespace game::ui
