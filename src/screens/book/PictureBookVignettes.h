#pragma once

#include "data/view/UIPlacementIconModel.h"
#include "framework/async/Cancellation.h"
#include "platform/math/Vector3.h"
#include "platform/template/Serialized.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace game::screens {

// Something that the player completes by registering all that it needs.
struct PictureBookVignetteViewModel {
    std::string VignetteId;
    bool IsCompleted = false;
    bool IsPagerVisible = false;  // its page is open
    std::string VignetteTextId;
    int PriorityAsc = 0;  // those with the same one form a page
    int Difficulty = 0;
    std::optional<data::EnumElementType> ElementType;
    std::string ConditionText;
    bool HasReceivableReward = false;
    std::string TipsText;
    std::string VignetteDeliveryParameterId;
    data::UIPlacementIconModel UIPlacementIconModel;
};

struct PictureBookVignetteListViewModel {
    std::string PictureBookId;
    std::string PictureBookAreaNameId;  // of its text
    std::vector<PictureBookVignetteViewModel> VignetteModels;

    const PictureBookVignetteViewModel* GetModel(const std::string& vignetteId) const;  // none when unknown
};

// Tells beside a cell of the book where its character was found. Cells stand in four columns.
class UIPartsPictureBookAreaWindow final : public CancellationComponent {
public:
    static constexpr float BottomCellPosition = -4.21f;  // cells higher than this have it below them

    void Setup(const std::string& areaIconId, std::string areaName, std::string placementName,
               const Vector3& cellPosition, int index);
    void SetCapturedAreaIcon(const std::string& iconId);
    void SetAreaWindowPosition(const Vector3& cellPosition);
    void SetAreaWindowTale(int index, float posY);

    std::function<void()> OnTouchScreen;  // when a touch begins

protected:
    void OnUpdate() override;

private:
    Serialized<Image> _areaIcon{"areaIcon"};
    Serialized<Label> _areaName{"areaName"}, _placementName{"placementName"};
    Serialized<SceneObject> _areaWindow{"areaWindow"};
    Serialized<std::vector<SceneObject>> _windowUpTale{"windowUpTale"}, _windowDownTale{"windowDownTale"};
    Serialized<float> _distanceTopCell{"distanceTopCell", 2.4f},
        _distanceUnderCell{"distanceUnderCell", 2.0f};
    ui::PictureSlot _areaIconPicture;
};

}  // namespace game::screens
