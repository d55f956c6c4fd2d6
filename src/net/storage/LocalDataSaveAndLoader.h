#pragma once

#include "net/storage/LocalFileManager.h"
#include "platform/container/Inject.h"

namespace game::net {

// One of the records on this device. A missing or damaged one loads as a new one.
template <class T>
class LocalDataSaveAndLoader : public Object {
public:
    T Load() const { return _localFileManager->template Get<T>().Load(); }
    void Save(const T& data) const { _localFileManager->template Get<T>().Save(data); }
    bool IsExist() const { return _localFileManager->template Get<T>().IsExist(); }
    // Changes the record in one go and stores it.
    template <class Change>
    void Edit(Change&& change) const {
        T data = Load();
        change(data);
        Save(data);
    }

private:
    Inject<LocalFileManager> _localFileManager;
};

}  // namespace game::net
