#include "screens/staging/StatusIconList.h"

#include <algorithm>

#include "platform/template/Template.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static constexpr const char* c_statusIconListPath = "Prefabs/UI/InGame/Battle/UI_Parts_StatusIconList";
static const Template<UIPartsStatusIconList> s_statusIconList{c_statusIconListPath};
static const ComponentType<StatusIconConfig> s_statusIconConfig;

bool StatusIconHolder::IsSupportedBuffEffectCategory(data::EnumBuffEffectCategory category) const {
    return std::ranges::find(_supportedBuffEffectCategories, category) !=
           _supportedBuffEffectCategories.end();
}

Task<> StatusIconHolder::UpdateLoopAsync(CancellationToken token) {
    while (true) {
        co_await wait::Until([this] { return !_updateRequests.empty(); }, LoopTiming::UpdateEnd, token);
        co_await UpdateStatusIcon(token);
    }
}

Task<> StatusIconHolder::UpdateStatusIcon(CancellationToken token) {
    _transition->OnActivate();
    while (!_updateRequests.empty()) {
        token.ThrowIfCancellationRequested();
        const auto request = std::move(_updateRequests.front());
        _updateRequests.pop_front();
        const auto type = Apply(request);
        if (type != StatusIconTransitionType::None)
            co_await _transition->OnUpdateStatusIcon(type, request.IconPath, token);
    }
    if (_transition->IsDisappearReady()) _transition->OnDeactivate();
}

StatusIconTransitionType StatusIconHolder::Apply(const UpdateRequest& request) {
    const bool isKnown = _iconRefCounter.ContainsKey(request.IconPath);
    if (request.Type == IconRequestType::Register) {
        _iconRefCounter.Add(request.IconPath, request.BuffUniqueIdRaw);
        return isKnown ? StatusIconTransitionType::Update : StatusIconTransitionType::Appear;
    }
    const bool isRemoved = _iconRefCounter.Remove(request.IconPath, request.BuffUniqueIdRaw);
    return isRemoved && !_iconRefCounter.ContainsKey(request.IconPath) ? StatusIconTransitionType::Disappear
                                                                       : StatusIconTransitionType::None;
}

Task<Ptr<UIPartsStatusIconList>> UIPartsStatusIconList::Create() {
    const auto object =
        co_await ui::InstantiateWidget(c_statusIconListPath, ui::GameUIManager::GetInstance()->CanvasRoot());
    if (!object) co_return nullptr;
    const auto list = object->GetOrAddComponent<UIPartsStatusIconList>();
    object->SetActive(false);
    co_return list;
}

void UIPartsStatusIconList::Initialize() {
    _holders.clear();
    for (const auto& config : _configs) {
        _holders.push_back(
            New<StatusIconHolder>(config->Categories, config->GetComponent<IStatusIconTransition>()));
        _holders.back()->Initialize();
    }
    AsyncFlow::CancellableTaskRun(
        _updateTokenSource, [this](CancellationToken token) { return UpdateHolders(std::move(token)); },
        GetCancellationToken());
}

Task<> UIPartsStatusIconList::UpdateHolders(CancellationToken token) {
    std::vector<Task<>> loops;
    for (const auto& holder : _holders) loops.push_back(holder->UpdateLoopAsync(token));
    co_await wait::All(std::move(loops));
}

Ptr<StatusIconHolder> UIPartsStatusIconList::HolderOf(data::EnumBuffEffectCategory category) const {
    for (const auto& holder : _holders) {
        if (holder->IsSupportedBuffEffectCategory(category)) return holder;
    }
    return nullptr;
}
void UIPartsStatusIconList::RegisterStatusIcon(data::BuffUniqueId uniqueId, const std::string& iconPath,
                                               data::EnumBuffEffectCategory buffEffectCategory) {
    if (const auto holder = HolderOf(buffEffectCategory)) holder->RegisterStatusIcon(uniqueId, iconPath);
}
void UIPartsStatusIconList::UnregisterStatusIcon(data::BuffUniqueId uniqueId, const std::string& iconPath,
                                                 data::EnumBuffEffectCategory buffEffectCategory) {
    if (const auto holder = HolderOf(buffEffectCategory)) holder->UnregisterStatusIcon(uniqueId, iconPath);
}

void UIPartsStatusIconList::OnDestroyed() {
    _updateTokenSource.Cancel();
    CancellationComponent::OnDestroyed();
}

}  // namespace game::screens
