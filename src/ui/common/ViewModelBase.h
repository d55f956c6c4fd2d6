/*
 * Links properties to views by name: a setter passes its new value to Change, which stores it and
 * raises the event kept under that name. The names are plain strings, so a binding must spell one
 * exactly as the setter does, or its handler stays silent.
 */
#pragma once

#include <map>
#include <string>

#include "framework/core/Singleton.h"
#include "platform/object/Event.h"

namespace game::ui {

// State that several views show. They bind to a property by its name, and get the model at every change.
template <class T>
class ViewModelBase : public Singleton<T> {
public:
    // Binding doesn't call the handler, so a view has to read the present value itself.
    [[nodiscard]] Subscription Bind(const std::string& propertyName, std::function<void(T&)> handler) {
        return _handlers[propertyName].Subscribe(std::move(handler));
    }
    void OnDestroyed() override {
        Singleton<T>::OnDestroyed();
        _handlers.clear();
    }

protected:
    void OnPropertyChanged(const std::string& name) {
        const auto handlers = _handlers.find(name);
        if (handlers != _handlers.end()) handlers->second.Raise(static_cast<T&>(*this));
    }
    // An equal value raises nothing. The new one is stored before the event, so handlers already
    // read it from the model.
    template <class Value>
    void Change(Value& property, Value value, const char* name) {
        if (property == value) return;
        property = std::move(value);
        OnPropertyChanged(name);
    }

private:
    std::map<std::string, Event<T&>> _handlers;
};

class ViewModel_UI final : public ViewModelBase<ViewModel_UI> {
public:
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool interactable) { Change(_interactable, interactable, "Interactable"); }
    const std::string& Message() const { return _message; }
    void SetMessage(std::string message) { Change(_message, std::move(message), "Message"); }

private:
    bool _interactable = false;
    std::string _message;
};

}  // namespace game::ui
