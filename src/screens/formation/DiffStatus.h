#pragma once

#include "data/view/StatusModels.h"
#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "screens/formation/OrnamentGain.h"
#include "ui/widgets/PictureSlot.h"

namespace game::data {
struct UserOrnament;
}
namespace platform {
class CanvasGroup;
class Image;
class Label;
}  // namespace platform
namespace game::ui {
class FormationIconUI;
class UIPartsIcon;
class UIPlacementIcon;
}  // namespace game::ui

// Panels that show who stands on a place beside who would come in his stead.
namespace game::screens {

// The status of a character.
class DiffStatusUI final : public CancellationComponent {
public:
    void Setup();
    // Without a model nobody is there. A difference of 0 isn't shown.
    void SetData(const data::UIPlacementIconModel* model, const std::string& name,
                 const std::string& skillName, int64_t diffHP = 0, int diffAttack = 0, int diffDefense = 0);
    void SetActive(bool value) { GetSceneObject()->SetActive(value); }

private:
    Task<> SetUpRangeIcon(int attackDistanceType, EnumElementType element);

    Serialized<ui::UIPlacementIcon> _icon{"icon"};
    Serialized<Label> _name{"name"}, _hp{"hp"}, _attack{"attack"}, _defense{"defense"},
        _skillName{"skillName"};
    Serialized<ui::FormationIconUI> _formationIcon{"formationIcon"};  // how many his diorama has room for
    Serialized<Image> _rangeIcon{"rangeIcon", Optional};
    ui::PictureSlot _rangePicture;
};

// What an ornament without a power of its own is for.
std::string UseOf(const data::UserOrnament* ornament);

// What an ornament does for those beside it.
class DiffStatusItemUI final : public CancellationComponent {
public:
    class TextSet;

    void Setup();
    // The real values stand in place of those that the buffs have by themselves.
    void SetData(const data::UIPlacementIconModel* model, const std::string& name,
                 const std::vector<data::Buff>& buffs, const OrnamentGain::Values& real = {});
    // What it does for the right one besides; the picture tells who or what that is.
    Task<> SetAdditionalBuff(std::string uniqueId, int level, OrnamentGain::Values real = {});
    void SetActive(bool value) { GetSceneObject()->SetActive(value); }

private:
    Serialized<ui::UIPlacementIcon> _icon{"icon"};
    Serialized<Label> _name{"name"};
    Serialized<std::vector<TextSet>> _skills{"skills"};
    Serialized<Label> _additionalStatusName{"additionalStatusName"};
    Serialized<ui::UIPartsIcon> _additionalStatusCharacterIcon{"additionalStatusCharacterIcon"};
    Serialized<ui::UIPartsIcon> _additionalStatusElementIcon{"additionalStatusElementIcon"};
    Serialized<SceneObject> _additionalStatusSkill{"additionalStatusSkill"};
    Serialized<Label> _additionalStatusValue{"additionalStatusValue"};
};

class DiffStatusItemUI::TextSet final : public Component {
public:
    void SetText(std::string_view name, std::string_view value);

private:
    Serialized<Label> _name{"name"}, _value{"value"};
};

// Both of them with an arrow between.
class DiffStatusGroupUI final : public CancellationComponent {
public:
    using Status = std::optional<data::UIDiffStatusModel>;

    void Setup();
    void SetEnable(bool enable);  // whether it takes touches
    // Below 0 it names no place. Ornaments may have other values there than by themselves.
    void SetData(int slotNum, const Status& left, const Status& right,
                 const OrnamentGain::Values& leftReal = {}, const OrnamentGain::Values& rightReal = {});

private:
    void SwitchArrowImage(DioramaPlacementType type);
    static const data::UIPlacementIconModel* IconOf(const Status& status);
    static void ShowItem(DiffStatusItemUI& panel, const data::UIDiffStatusModel& status,
                         const OrnamentGain::Values& real);

    Serialized<DiffStatusUI> _characterLeftStatus{"characterLeftStatus"},
        _characterRightStatus{"characterRightStatus"};
    Serialized<DiffStatusItemUI> _itemLeftStatus{"itemLeftStatus"}, _itemRightStatus{"itemRightStatus"};
    Serialized<SceneObject> _arrow{"arrow"}, _arrowItem{"arrowItem"};
    Serialized<Label> _slotNum{"slotNum"};
    Ptr<CanvasGroup> _root;
};

}  // namespace game::screens
