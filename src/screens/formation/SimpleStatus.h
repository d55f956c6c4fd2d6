#pragma once

#include "data/view/StatusModels.h"
#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/template/Serialized.h"

namespace platform {
class Button;
class Timeline;
}  // namespace platform

namespace game::screens {

class DiffStatusItemUI;
class DiffStatusUI;

// A screen whose layout shows what the player has touched in a small panel.
struct ISimpleUIPresenter {
    virtual ~ISimpleUIPresenter() = default;
    // Until the handle ends.
    [[nodiscard]] virtual AutoReleaseHandle ShowSelectionStatus(data::UIDiffStatusModel model,
                                                                std::function<Task<>()> onDetail,
                                                                std::function<void()> onTouchOutSide) = 0;
    virtual void SetOnTouchUp(std::function<void()> onTouchUp) = 0;  // anywhere, whether it is shown or not
};

// The panel itself.
class SimpleStatusUI final : public CancellationComponent {
public:
    void Setup();
    void SetData(const data::UIDiffStatusModel& model, bool showMaxStatus = false);
    void Show();
    void Hide();
    // Shows this until the handle ends.
    [[nodiscard]] AutoReleaseHandle ShowSelection(const data::UIDiffStatusModel& model,
                                                  std::function<Task<>()> onDetail,
                                                  std::function<void()> onTouchOutSide,
                                                  bool showMaxStatus = false);
    // Adds a button that takes back what is shown, until the handle ends.
    [[nodiscard]] AutoReleaseHandle OfferTakeBack(std::function<void()> onTakeBack);
    bool IsShowDetail() const { return _isShowDetail; }  // more is open over it

    std::function<void()> OnTouchOutSide;  // every frame in which a finger is down beside it
    std::function<void()> OnTouchUp;
    std::function<Task<>()> OnDetail;

protected:
    void OnUpdate() override;

private:
    void Stop();
    void ShowDetail();
    Task<> RunDetail();
    Task<> Disappear(CancellationToken token);
    void SetupMaxLabels(bool showMaxStatus);
    bool IsTouchedOutside() const;

    Serialized<DiffStatusUI> _characterStatus{"characterStatus"};
    Serialized<DiffStatusItemUI> _itemStatus{"itemStatus"};
    Serialized<Button> _charaDetailButton{"charaDetailButton"}, _itemDetailButton{"itemDetailButton"};
    Serialized<Button> _takeBackButton{"takeBackButton"};
    Serialized<Timeline> _appear{"appear"}, _disappear{"disappear"};
    Serialized<SceneObject> _touchArea{"touchArea"};  // all of the panel
    Serialized<SceneObject> _maxLabelFrench{"maxLabelFrench", Optional},
        _maxLabelThai{"maxLabelThai", Optional}, _maxLabelDefault{"maxLabelDefault", Optional};
    AsyncFlow::CancellableTaskTokenSource _disappearEffectCanceller;
    std::function<void()> _onTakeBack;
    bool _isShowDetail = false;
};

// Opens and closes the panel. A second tap on the same thing closes it.
class SimpleDetailViewer final {
public:
    using Disposables = std::vector<AutoReleaseHandle>;

    explicit SimpleDetailViewer(Ptr<ISimpleUIPresenter> layoutUI);
    ~SimpleDetailViewer() { Dispose(); }
    SimpleDetailViewer(const SimpleDetailViewer&) = delete;

    // What the start adds to the list ends with the panel.
    void Show(data::UIDiffStatusModel status, std::function<Task<>()> onDetail,
              const std::function<void(Disposables&)>& onStart = nullptr);
    void Hide();
    void Dispose();
    const std::string& CurrentViewUniqueId() const { return _selectedUniqueId; }  // empty for none

private:
    Ptr<ISimpleUIPresenter> _layoutUI;
    std::string _selectedUniqueId;
    Disposables _hideDisposable;  // all that belongs to the panel
    bool _isResetSelect = false;  // closed by a touch beside it, which may go on to the same thing
};

// These two stand higher on a longer screen.
class FormationSceneCameraPositionAdjuster final : public Component {
protected:
    void OnStarted() override;

private:
    Serialized<float> _minHeight{"minHeight", 0.0f}, _maxHeight{"maxHeight", 2.6f};
};
class FormationSimpleStatusPositionAdjuster final : public Component {
protected:
    void OnStarted() override;

private:
    Serialized<float> _minY{"minY", 1200.0f}, _maxY{"maxY", 1300.0f};
};

}  // namespace game::screens
