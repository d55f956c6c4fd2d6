#pragma once

#include <algorithm>
#include <optional>

#include "net/storage/DataRepository.h"

namespace game::net {

// Holds the rows that a response of the server delivered until the player's store asks for them. There is no
// file.
template <class TData, class TValue>
class UserDataRepository : public Object, public Implements<IDataRepository<TData, TValue>> {
public:
    Task<> PreloadFile() override { return {}; }
    void InitializeData(std::vector<TValue> value) override { _rows = std::move(value); }
    void Load(TData& data) override {
        if constexpr (requires { data.SetAllFromLoad(Rows()); }) {
            data.SetAllFromLoad(Rows());
        } else {
            data.SetAll(Rows());
        }
    }

protected:
    std::vector<TValue>& Rows() {
        if (!_rows) throw InvalidOperationException("The server has delivered no rows yet");
        return *_rows;
    }

private:
    std::optional<std::vector<TValue>> _rows;
};

// The player's teams. One of them is always active: the first, when the server names none.
template <class TData, class TValue>
class UserFormationRepository final : public UserDataRepository<TData, TValue> {
public:
    void Load(TData& data) override {
        auto& formations = this->Rows();
        for (auto& formation : formations) formation.Build();
        const auto indexOf = [&](auto matches) {
            const auto found = std::find_if(formations.begin(), formations.end(), matches);
            return found == formations.end() ? -1 : static_cast<int>(found - formations.begin());
        };
        data.SetFavoriteIndex(indexOf([](const auto& formation) { return formation.Favorite(); }));
        data.ActiveIndex = std::max(0, indexOf([](const auto& formation) { return formation.IsActive; }));
        if (!formations.empty()) formations[static_cast<size_t>(data.ActiveIndex)].IsActive = true;
        data.SetAll(formations);
    }
};

// For a store that fills itself.
template <class TData, class TValue>
class EmptyDataRepository final : public Object, public Implements<IDataRepository<TData, TValue>> {
public:
    Task<> PreloadFile() override { return {}; }
    void InitializeData(std::vector<TValue>) override {}
    void Load(TData&) override {}
};

}  // namespace game::net
