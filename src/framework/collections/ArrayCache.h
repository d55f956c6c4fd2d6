#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace game {

// An array that is made when it is first asked for and kept until its owner clears it.
template <class T>
class ArrayCache {
public:
    using Array = std::shared_ptr<const std::vector<T>>;
    explicit ArrayCache(std::function<std::vector<T>()> getArrayFunc)
        : _getArrayFunc(std::move(getArrayFunc)) {}

    const Array& GetArray(bool withoutCache = false) {
        if (withoutCache || !_array) {
            _array = _getArrayFunc ? std::make_shared<const std::vector<T>>(_getArrayFunc()) : nullptr;
        }
        return _array;
    }
    void ClearCache() { _array = nullptr; }  // who holds the old array keeps it

private:
    Array _array;
    std::function<std::vector<T>()> _getArrayFunc;
};

}  // namespace game
