#pragma once

#include <vector>

#include "platform/widget/Selectable.h"

namespace platform {

class ToggleGroup;

// On or off, changed by a tap.
class Toggle final : public Selectable, public IPointerClickHandler {
public:
    bool IsOn() const { return _isOn; }
    void SetOn(bool on) { Change(on, true); }
    void SetOnSilently(bool on) { Change(on, false); }
    Event<bool>& Changed() { return _changed; }  // also when code made the change

    Ptr<Graphic> Mark() const { return _mark; }  // seen while it is on
    void SetMark(Ptr<Graphic> mark);
    Ptr<ToggleGroup> Group() const { return _group; }
    void SetGroup(Ptr<ToggleGroup> group);

    void OnPointerClick(PointerEvent& event) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    bool GivesWay() const override { return true; }

private:
    void Change(bool on, bool isTold);
    void ShowMark();

    Serialized<bool> _isOn{"isOn"};
    Serialized<Graphic> _mark{"mark", Optional};
    Serialized<ToggleGroup> _group{"group", Optional};
    Event<bool> _changed;
};

// Of its toggles one is on at a time.
class ToggleGroup final : public Component {
public:
    bool AllowsNone() const { return _allowsNone; }  // a tap may switch the last one off
    const std::vector<Ptr<Toggle>>& Toggles() const {
        return _toggles;
    }  // in the order in which they were switched on
    Ptr<Toggle> ActiveToggle() const;
    void SetAllOff(bool isTold = true);

private:
    friend class Toggle;

    Serialized<bool> _allowsNone{"allowsNone"};
    std::vector<Ptr<Toggle>> _toggles;
};

}  // namespace platform
