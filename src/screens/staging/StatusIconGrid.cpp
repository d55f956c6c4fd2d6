/*
 * Shows a limited number of buff icons and lets the others queue. A registered buff gets a holder
 * at once if there is room, and otherwise waits in _preShowIcons. Each holder runs the coming and
 * the going of its icon as tasks and reports its end through a flag; OnUpdate polls these flags,
 * removes the ended holders and fills the free places from the queue.
 */
#include "screens/staging/StatusIconGrid.h"

#include <algorithm>

#include "platform/template/Template.h"
#include "platform/ui/Layout.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const ComponentType<UIPartsStatusIconGridList> s_statusIconGridList;

// One icon from its coming to its end. One that can't be loaded ends at once.
class UIPartsStatusIconGridList::IconHolder final : public Object {
public:
    explicit IconHolder(data::BuffUniqueId uniqueId) : UniqueId(uniqueId) {}

    const data::BuffUniqueId UniqueId;
    bool IsEnding() const { return _isEnding; }
    bool HasEnded() const { return _hasEnded; }

    void Setup(std::string iconPath, Ptr<SceneObject> parent, bool playAnimation) {
        AsyncFlow::CancellableTaskRun(_tokenSource, [=, this](CancellationToken token) {
            return Appear(iconPath, parent, playAnimation, std::move(token));
        });
    }
    void End() {
        // Set at once, not in the task, so that UnregisterStatusIcon passes over this holder from
        // now on.
        _isEnding = true;
        AsyncFlow::CancellableTaskRun(
            _tokenSource, [this](CancellationToken token) { return Disappear(std::move(token)); });
    }
    void Destroy() {
        _tokenSource.Cancel();
        if (_icon) platform::Destroy(_icon->GetSceneObject());
    }

private:
    // The icon still comes when somebody ends it meanwhile.
    Task<> Appear(std::string iconPath, Ptr<SceneObject> parent, bool playAnimation,
                  CancellationToken token) {
        {
            // The inner block makes this check run as soon as the creation is over. With no icon,
            // or after an exception, the holder counts as ended and doesn't block a place.
            const auto check = OnRelease([this] { _hasEnded |= !_icon; });
            _icon = co_await ui::CreateWidget<UIPartsStatusIcon>(
                "Prefabs/UI/InGame/Battle/UI_Parts_StatusIcon", parent);
        }
        if (!_icon) co_return;
        token.ThrowIfCancellationRequested();
        co_await (playAnimation ? _icon->ShowAsync(iconPath, token) : _icon->LoadIcon(iconPath, token));
        _hasEnded |= !_icon->HasPicture();
    }
    Task<> Disappear(CancellationToken token) {
        // The end may be asked for before the icon has been created, so this waits for either the
        // icon or the failure.
        co_await wait::Until([this] { return _icon || _hasEnded; }, LoopTiming::Update, token);
        // Marks the end even when hiding is cancelled or throws; otherwise the holder would keep
        // its place.
        const auto end = OnRelease([this] { _hasEnded = true; });
        if (_icon) co_await _icon->HideAsync(token);
    }

    Ptr<UIPartsStatusIcon> _icon;
    AsyncFlow::CancellableTaskTokenSource _tokenSource;
    bool _isEnding = false;
    bool _hasEnded = false;
};

UIPartsStatusIconGridList::UIPartsStatusIconGridList() = default;
UIPartsStatusIconGridList::~UIPartsStatusIconGridList() = default;

int UIPartsStatusIconGridList::MaxShowIconCount() const {
    // Icons a line times lines: 5 a line and 2 lines make room for 10.
    return _gridLayoutGroup->ConstraintCount() * _iconColCount;
}

bool UIPartsStatusIconGridList::IsShown(data::EnumBuffEffectCategory category) const {
    return std::ranges::count(_showBuffEffectCategory.Get(), category) > 0;
}

void UIPartsStatusIconGridList::Show(const IconData& data, bool playAnimation) {
    _holders.push_back(New<IconHolder>(data.UniqueId));
    _holders.back()->Setup(data.IconPath, GetSceneObject(), playAnimation);
}

void UIPartsStatusIconGridList::RegisterStatusIcon(data::BuffUniqueId uniqueId, const std::string& iconPath,
                                                   data::EnumBuffEffectCategory buffEffectCategory) {
    if (uniqueId.IsEmpty() || iconPath.empty() || !IsShown(buffEffectCategory)) return;
    // Icons that are still leaving count as well, so a new buff may have to wait for their motion
    // to end.
    if (std::ssize(_holders) < MaxShowIconCount()) {
        Show({uniqueId, iconPath}, true);
    } else {
        _preShowIcons.push_back({uniqueId, iconPath});
    }
}

void UIPartsStatusIconGridList::UnregisterStatusIcon(data::BuffUniqueId uniqueId, const std::string&,
                                                     data::EnumBuffEffectCategory buffEffectCategory) {
    if (uniqueId.IsEmpty() || !IsShown(buffEffectCategory)) return;
    // A waiting buff has no icon to hide, so dropping its entry is enough.
    if (std::erase_if(_preShowIcons, [&](const IconData& data) { return data.UniqueId == uniqueId; }) > 0)
        return;
    // The same id can come back while its old icon is still leaving. Skipping the ending holder
    // finds the newer one.
    const auto holder = std::ranges::find_if(
        _holders, [&](const auto& each) { return each->UniqueId == uniqueId && !each->IsEnding(); });
    if (holder != _holders.end()) (*holder)->End();
}

void UIPartsStatusIconGridList::OnUpdate() {
    // Destroy comes before the holder is dropped, because it cancels the running tasks and removes
    // the icon from the scene.
    std::erase_if(_holders, [](const auto& holder) {
        if (holder->HasEnded()) holder->Destroy();
        return holder->HasEnded();
    });
    while (!_preShowIcons.empty() && std::ssize(_holders) < MaxShowIconCount()) {
        // Those who waited move up in the order of their registration and appear without the
        // opening motion.
        Show(_preShowIcons.front(), false);
        _preShowIcons.pop_front();
    }
}

}  // namespace game::screens
