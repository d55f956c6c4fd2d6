/*
 * Declares a grid that turns the registered buffs of a character into icons, with fixed room and a
 * queue. Registering and unregistering only start or end icons or change the queue; places are
 * freed and refilled in OnUpdate, so waiting icons depend on its being called.
 */
#pragma once

#include <deque>

#include "battle/flow/HudPorts.h"
#include "framework/async/AsyncFlow.h"
#include "platform/record/Enum.h"
#include "screens/staging/StatusIcon.h"

namespace platform {
class GridLayout;
}

namespace game::screens {

// The buffs of one character on its card, in rows of icons. Who finds no room waits until a place is free.
class UIPartsStatusIconGridList final : public CancellationComponent,
                                        public Implements<battle::ICharacterStatusIconPresenter> {
public:
    // Both are defined in the source file, where IconHolder is a complete type; here it is only
    // declared.
    UIPartsStatusIconGridList();
    ~UIPartsStatusIconGridList() override;

    int MaxShowIconCount() const;
    void RegisterStatusIcon(data::BuffUniqueId uniqueId, const std::string& iconPath,
                            data::EnumBuffEffectCategory buffEffectCategory) override;
    void UnregisterStatusIcon(data::BuffUniqueId uniqueId, const std::string& iconPath,
                              data::EnumBuffEffectCategory buffEffectCategory) override;

protected:
    void OnUpdate() override;

private:
    class IconHolder;
    struct IconData {
        data::BuffUniqueId UniqueId;
        std::string IconPath;
    };

    // Filters registering and unregistering alike, so a category that is left out never reaches
    // either list.
    bool IsShown(data::EnumBuffEffectCategory category) const;
    void Show(const IconData& data, bool playAnimation);

    Serialized<GridLayout> _gridLayoutGroup{"gridLayoutGroup"};  // as many icons a line as it says
    Serialized<int> _iconColCount{"iconColCount", 2};            // lines
    Serialized<std::vector<data::EnumBuffEffectCategory>> _showBuffEffectCategory{
        "showBuffEffectCategory",
        {data::EnumBuffEffectCategory::None, data::EnumBuffEffectCategory::Buff,
         data::EnumBuffEffectCategory::Debuff, data::EnumBuffEffectCategory::GoodStatus,
         data::EnumBuffEffectCategory::BadStatus, data::EnumBuffEffectCategory::System}};
    // Includes icons that are still loading or leaving; its size is what is held against
    // MaxShowIconCount.
    std::vector<Ref<IconHolder>> _holders;
    // Registered buffs without a holder, the oldest in front.
    std::deque<IconData> _preShowIcons;
};

}  // namespace game::screens
