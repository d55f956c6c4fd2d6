#pragma once

#include <deque>

#include "battle/flow/HudPorts.h"
#include "framework/async/AsyncFlow.h"
#include "framework/collections/DictionaryList.h"
#include "screens/staging/StatusIcon.h"

namespace game::screens {

// A place for icons, and the buffs that it shows. The transition lies on the same object.
class StatusIconConfig final : public Component {
public:
    Serialized<std::vector<data::EnumBuffEffectCategory>> Categories{"categories"};
};

// The buffs of one place: what begins and ends is shown one after the other. An icon stays as long as any
// buff has it.
class StatusIconHolder final : public Object {
public:
    StatusIconHolder(std::vector<data::EnumBuffEffectCategory> categories,
                     Ptr<IStatusIconTransition> transition)
        : _supportedBuffEffectCategories(std::move(categories)), _transition(std::move(transition)) {}

    void Initialize() { _transition->OnDeactivate(); }
    bool IsSupportedBuffEffectCategory(data::EnumBuffEffectCategory category) const;
    void RegisterStatusIcon(data::BuffUniqueId uniqueId, const std::string& iconPath) {
        _updateRequests.push_back({iconPath, uniqueId.Raw(), IconRequestType::Register});
    }
    void UnregisterStatusIcon(data::BuffUniqueId uniqueId, const std::string& iconPath) {
        _updateRequests.push_back({iconPath, uniqueId.Raw(), IconRequestType::Unregister});
    }
    Task<> UpdateLoopAsync(CancellationToken token);

private:
    enum class IconRequestType { Register, Unregister };
    struct UpdateRequest {
        std::string IconPath;
        std::string BuffUniqueIdRaw;
        IconRequestType Type;
    };

    Task<> UpdateStatusIcon(CancellationToken token);
    StatusIconTransitionType Apply(const UpdateRequest& request);

    std::deque<UpdateRequest> _updateRequests;
    std::vector<data::EnumBuffEffectCategory> _supportedBuffEffectCategories;
    DictionaryList<std::string, std::string> _iconRefCounter;  // from icons to their buffs
    Ptr<IStatusIconTransition> _transition;
};

// The icons over one fighter. A buff goes to the first place that shows its kind.
class UIPartsStatusIconList final : public CancellationComponent,
                                    public Implements<battle::ICharacterStatusIconPresenter> {
public:
    static Task<Ptr<UIPartsStatusIconList>> Create();  // switched off

    void Initialize();
    void RegisterStatusIcon(data::BuffUniqueId uniqueId, const std::string& iconPath,
                            data::EnumBuffEffectCategory buffEffectCategory) override;
    void UnregisterStatusIcon(data::BuffUniqueId uniqueId, const std::string& iconPath,
                              data::EnumBuffEffectCategory buffEffectCategory) override;

protected:
    void OnDestroyed() override;

private:
    Ptr<StatusIconHolder> HolderOf(data::EnumBuffEffectCategory category) const;
    Task<> UpdateHolders(CancellationToken token);

    Serialized<std::vector<StatusIconConfig>> _configs{"configs"};
    std::vector<Ref<StatusIconHolder>> _holders;
    AsyncFlow::CancellableTaskTokenSource _updateTokenSource;
};

}  // namespace game::screens
