#pragma once

#include "data/records/Enumerations.h"
#include "platform/animation/Timeline.h"
#include "platform/look/PlainWidgets.h"
#include "platform/object/Implements.h"
#include "ui/common/VignetteSortFilter.h"
#include "ui/widgets/UIPartsIcon.h"

namespace platform {
class Animator;
class CanvasGroup;
}  // namespace platform

namespace game::ui {

class IconMaterialOverride;
class UIAmountText;
class UILevelText;
class UIPartsSeaDangerLevelIcon;

// Something that isn't drawn while it lies outside of a list's window.
struct IViewportVisibilityItem {
    virtual ~IViewportVisibilityItem() = default;
    virtual Ptr<Rectangle> RectTransform() const = 0;
    virtual void SetVisible(bool isVisible) = 0;
};

ENUM(CharacterIconPlayableEffectType, Disable, RankMax, RankUpTarget);

// A timeline that runs while an icon is in the state.
class CharacterIconPlayableEffect final : public Component {
public:
    CharacterIconPlayableEffectType Type() const { return _type; }
    Ptr<Timeline> Director() const { return _director; }

private:
    Serialized<CharacterIconPlayableEffectType> _type{"characterIconPlayableEffectType"};
    Serialized<Timeline> _director{"director"};
};

// The small icon of a character, an ornament or an item, as nearly every list, team and window shows it. It
// knows no game data: whoever fills it calls Setup, then one operation for each thing that is to be seen, and
// sets the three actions.
class UIPlacementIcon final : public RZUICollectionViewCell,
                              public Implements<IViewportVisibilityItem>,
                              public IPlainWidget {
public:
    void Setup() override { Setup(true, true); }
    void Setup(bool showInfo, bool enableButton);
    void Clear();    // can be filled again afterwards
    void Dispose();  // for good

    std::function<void()> OnLongPressed, OnDown, OnClickUp;

    // Picture
    void SetIconSprite(Ref<Sprite> sprite) { _icon->SetIconSprite(std::move(sprite)); }
    void SetIconByMaster(DioramaPlacementType type, std::string masterId);
    void SetIcon(UIIconType type, std::string iconName);
    void SetIcon(std::string path) { _icon->SetIcon(std::move(path)); }
    Task<> SetIconAsync(UIIconType type, std::string iconName);
    void SetIconFast(std::string path, bool isAppearEffect);
    Task<> SetIconFastAsync(std::string path, bool isAppearEffect);  // the effect isn't waited for
    void ReplaceIconScale(Vector2 size) { _icon->ReplaceIconScale(size); }

    // Frames. The one that is there already isn't loaded again.
    void SetRarity(int rarity);
    Task<> SetRarityAsync(int rarity);  // 0 to 3
    void SetRank(int rank);
    Task<> SetRankAsync(int rank);  // 1 to 7
    void SetElementColor(EnumElementType element, bool isVisible);
    void SetCharacterIconPlayableEffect(bool isRankUp, bool isUsableRankUp,
                                        const data::UIPlacementIconModel& data);

    // Marks
    void SetNew(bool enable);
    void SetDiscoveryIcon(bool isUnDiscovery);
    void SetFavorite(bool enable);
    void ChangeQuestion(bool enable);  // the player doesn't own it
    void ChangeCheckMark(bool enable);
    void ChangeFormationMemberIcon(bool enable);
    void ChangeFade(bool enable);
    void ChangeSelected(bool isSelected, bool isShowDetail);
    void ChangeInteractable(bool enable) { _allowTap = enable; }  // whether a tap selects its row
    void ChangeMaterialLabel(data::EnumTrainingType type);
    void SetRankUpBadge(bool isRankUp);
    void SetLevelUpBadge(bool isLevelUp);
    void SetColorDiff(bool isColorDiff);
    void SetDifficultyLevel(int difficultyLevel);
    void SetBonusView(bool isView);
    void SetBonusRate(std::string_view text);
    void SetBonusItemIcon(std::string iconName);

    // Numbers
    void SetLevelVisible(bool enable);
    void SetLevel(int level);
    void SetIsMaxLevel(bool isMaxLevel);
    void SetAmountVisible(bool enable);
    void SetAmount(int64_t value);
    // The badge with the values that the list is sorted by; with the switch it shows them in turns.
    void SetStatus(bool enable, bool isSwitch, const std::string& param1, const std::string& param2);
    // What stands in the badge's place: the rank, one of the values, or all in turns.
    void SetSortTarget(SortType primarySort, SortType secondarySort, bool isRankUp);

    // Touches
    void OnSelected() override;
    void OnClickUpInvoke();
    void SetButtonEnable(bool enable, bool selectionOnly = false) override;
    void RemoveInteractable();  // touches go through it

    Ptr<Rectangle> RectTransform() const override { return RectangleOf(*this); }
    void SetVisible(bool isVisible) override;

    void AddPlainParts() override;

protected:
    void OnCreated() override;
    void OnDisabled() override { EndAppearing(); }
    void OnDestroyed() override;

private:
    // A frame around the picture, and what it stands for at the moment.
    struct Frame {
        PictureSlot picture;
        int shown = -1;
    };
    static constexpr int c_superRareRarity = 3, c_superRareRank = 4, c_ranks = 7;

    void InitIfNecessary();
    Task<bool> LoadFrame(Frame& frame, Ptr<Image> image, int value, bool isSuperRare, std::string address);
    void PlayStatus(int32_t state);
    void EndAppearing();

    Serialized<SceneObject> _base{"base", Optional};  // all that is seen
    Serialized<Image> _element{"element"};
    Serialized<UIPartsIcon> _icon{"icon"};
    Serialized<Image> _rarityFrame{"rarityFrame"};
    Serialized<Image> _characterBG{"characterBG"};
    Serialized<UILevelText> _levelText{"levelText"};
    Serialized<SceneObject> _newBadge{"newBadge"}, _favorite{"favorite"};
    Serialized<SceneObject> _questionMark{"questionMark"}, _unDiscoveredIcon{"unDiscoveredIcon"};
    Serialized<UIAmountText> _amountText{"amountText", Optional};
    Serialized<SceneObject> _formationMemberIcon{"formationMemberIcon"};
    Serialized<Image> _raycastImage{"raycastImage", Optional};
    Serialized<Image> _tapMask{"tapMask"};
    Serialized<SceneObject> _checkMark{"checkMark"};
    Serialized<Image> _selectedFrame{"selectedFrame"};
    Serialized<SceneObject> _selectedDetailFrame{"selectedDetailFrame"};
    Serialized<std::vector<CharacterIconPlayableEffect>> _characterIconPlayableEffectList{
        "characterIconPlayableEffectList"};
    Serialized<Animator> _status{"status"};
    Serialized<Label> _statusParam1{"statusParam1"}, _statusParam2{"statusParam2"};
    Serialized<SceneObject> _primarySortTargetText{"primarySortTargetText", Optional};
    Serialized<SceneObject> _secondarySortTargetText{"secondarySortTargetText", Optional};
    Serialized<SceneObject> _expMaterialIcon{"expMaterialIcon"}, _rankMaterialIcon{"rankMaterialIcon"};
    Serialized<Image> _rankFrame{"rankFrame"};
    Serialized<SceneObject> _rankIconParent{"rankIconParent", Optional};
    Serialized<CanvasGroup> _rankIconGroup{"rankIconGroup", Optional};
    Serialized<std::vector<SceneObject>> _rankObjects{"rankObjects"};
    Serialized<SceneObject> _bonus{"bonus", Optional};
    Serialized<Label> _bonusRateText{"bonusRateText", Optional};
    Serialized<UIPartsIcon> _bonusItemIcon{"bonusItemIcon", Optional};
    Serialized<Image> _colorDiffIcon{"colorDiffIcon", Optional};
    Serialized<UIPartsSeaDangerLevelIcon> _seaDangerLevelIcon{"seaDangerLevelIcon"};
    Serialized<Timeline> _iconAppear{"iconAppear"};
    Serialized<SceneObject> _rankUpBadge{"rankUpBadge", Optional}, _levelUpBadge{"levelUpBadge", Optional};

    Frame _rarity, _rank;
    bool _isInitialize = false;
    bool _allowTap = true;
    int32_t _targetAnimationHash = 0;  // of the badge; it goes on when the icon is seen again
};

}  // namespace game::ui
