#pragma once

#include "data/view/StatusDetailModels.h"
#include "data/view/StatusModels.h"
#include "platform/math/Vector2.h"
#include "platform/math/Vector3.h"
#include "platform/task/Task.h"
#include "ui/layouts/StatusParts.h"

namespace platform {
class Texture;
}
namespace game::data {
struct DiscoverySkill;
struct LeaderSkill;
}  // namespace game::data

namespace game::screens {

// What the screen does about the taps in its window; those that aren't set do nothing.
struct StatusDetailActions {
    std::function<void()> OnClose, OnBack;
    std::function<void()> OnClickSRModel, OnClickSRImage;
    std::function<void()> OnClickFavorite, OnClickRankStatusList;
    std::function<void()> OnUpdate;  // in every frame while the window is there
    std::function<void()> OnSwitchVisibleStatus;
};

// The window of the status detail screen. The screen fills it, shows it, and turns the model that is seen in
// it:
//   Actions.OnClose = ...; SetupRenderTexture(...); co_await SetData(...); Show(...); later Hide(...)
struct IStatusDetailUIPresenter {
    using ChangeSwitchState = ui::UIPartsChangeSwitch::ChangeSwitchState;

    virtual ~IStatusDetailUIPresenter() = default;
    StatusDetailActions Actions;

    virtual bool IsValid() const = 0;
    virtual Vector2 ButtonInputVelocity() const = 0;  // of the finger that drags, or none
    virtual void SetBlocksRayCasts(bool enable) = 0;

    // End once the window has its background; pictures and texts may follow. What it doesn't show may be
    // absent.
    virtual Task<> SetData(data::CharacterVariant variant, const data::LeaderSkill* leaderSkillText,
                           const data::DiscoverySkill* discoverySkillText, const data::Diorama* dioramaMaster,
                           const data::Skill* skillMaster, data::UIStatusModel param,
                           data::StatusDetailViewDefine::LayoutType layoutType, bool isHideWithLoadingTime,
                           CancellationToken token) = 0;
    virtual Task<> SetData(const data::Ornament* master, data::UIStatusModel param,
                           bool isHideWithLoadingTime, CancellationToken token) = 0;

    virtual void SetParent(Ptr<SceneObject> parent) = 0;  // stays where it is within it
    virtual void SetupRenderTexture(const Ptr<Texture>& renderTexture) = 0;
    virtual void Show(data::StatusDetailViewModel statusDetailViewModel, std::function<void()> onOpened) = 0;
    virtual void PickupSRModel() = 0;
    virtual void ReturnSRModel() = 0;
    virtual void PickupSRImage() = 0;
    virtual void ReturnSRImage() = 0;
    virtual void ChangeFavorite(bool enable) = 0;
    virtual void SwitchVisibleStatus(ChangeSwitchState state) = 0;
    virtual void Hide(std::function<void()> onClosed) = 0;
    virtual void Destroy() = 0;
    virtual Vector3 GetExplorerPowerUpEffectPosition() const = 0;
    virtual void SetCloseButtonInteractable(bool enable) = 0;
};

}  // namespace game::screens
