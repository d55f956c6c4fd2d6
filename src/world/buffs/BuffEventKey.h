#pragma once

#include "data/definition/ExParam.h"
#include "world/events/EventListener.h"

namespace game::world {

// What a buff listens to on its owner, as its row says, and its subscriptions.
class BuffEventKey {
public:
    // "KeyType" may be a list, a text with its "SubType", or both. EnableEmptyNone: without any there is one
    // key of type None, which means at once. A text that names no event gives no key.
    void SetupFromUniqueParam(const data::KVExParam& param, bool enableEmptyNone);
    // "Character_DeadStart", "SubType_BuffRegister_Id:B1|B2". What names no event is left out.
    void SetupFromKeyTypeArray(const std::vector<std::string>& keyTypeArray);
    void AddList(std::string_view keyType, std::string_view subType);

    bool IsValid() const { return !_eventKeyList.empty(); }
    const std::vector<EventSubscribeKey>& Keys() const { return _eventKeyList; }

    // Subscribes anew. Clearing from inside the function ends that as well.
    void SetEventListener(
        const std::function<std::shared_ptr<AutoEventListener>(const EventSubscribeKey& key)>& func);
    void ClearEventListener();

private:
    std::vector<EventSubscribeKey> _eventKeyList;
    std::vector<std::shared_ptr<AutoEventListener>> _autoEventListenerList;
    int _round = 0;
};

}  // namespace game::world
