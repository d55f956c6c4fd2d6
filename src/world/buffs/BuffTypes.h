#pragma once

#include <functional>
#include <span>
#include <string>
#include <vector>

#include "data/definition/BuffConstants.h"
#include "data/definition/BuffValues.h"
#include "platform/collection/ScratchList.h"
#include "platform/object/Object.h"
#include "world/movement/Range.h"

namespace game::data {
struct Buff;
}

// The words that everything about buffs shares.
namespace game::world {

class BuffContainer_Base;

using data::BuffConstants;
using data::BuffCreateId;
using data::BuffEffectData;
using data::BuffEffectType;
using data::BuffGroup;
using data::BuffId;
using data::BuffKey;
using data::BuffTarget;
using data::BuffUniqueId;
using data::BuffValue;
using data::BuffValueLimit;
using data::BuffVFXId;
using data::EffectReflectType;
using data::EnumBuffEffectCategory;
using data::MultiValue;
using data::RawBuffValue;

// UpdateOnDead: it goes on when its owner is dead. KeepDead: it outlives his death and the battle's end.
// SlotLimit: it takes one of the owner's slots.
ENUM(BuffFlag, UpdateOnDead = 1, IgnoreOverwrite = 2, RegisterIcon = 4, KeepDead = 8, MultiStacking = 16,
     SlotLimit = 32);
// FactoryExistsOnly: only buffs for which the owner has a creator or an action of his own.
ENUM(BuffRegisterFlag, FactoryExistsOnly = 1, MultiStacking = 2, SlotLimit = 4);

// The keywords of a query. A buff with keywords counts only in queries that have one of them.
using BuffKeys = std::span<const BuffKey>;

// Keys to which the owner's buffs have added theirs, and from which they have taken some.
class ProcessedBuffKeys {
public:
    explicit ProcessedBuffKeys(BuffKeys unchanged) : _unchanged(unchanged) {}  // refers to them
    explicit ProcessedBuffKeys(std::vector<BuffKey> changed) : _changed(std::move(changed)) {}
    static ProcessedBuffKeys Empty() { return ProcessedBuffKeys(BuffKeys()); }

    BuffKeys Keys() const { return _changed.empty() ? _unchanged : BuffKeys(_changed); }

private:
    BuffKeys _unchanged;
    std::vector<BuffKey> _changed;
};

using BuffContainerList = std::vector<Ptr<BuffContainer_Base>>;
using BuffContainerAction = std::function<void(BuffContainer_Base&)>;
using BuffContainerMatch = std::function<bool(const BuffContainer_Base&)>;

// Some buffs as they were at one moment, to walk while buffs come and go. Allocates nothing.
class BuffContainerCopy {
public:
    template <class Containers>
    explicit BuffContainerCopy(const Containers& containers) {
        _list.assign(std::begin(containers), std::end(containers));
    }
    auto begin() const { return _list.begin(); }
    auto end() const { return _list.end(); }
    size_t size() const { return _list.size(); }

private:
    ScratchList<Ptr<BuffContainer_Base>> _list;
};

// Appends those of one kind among what the query appends.
template <class T, class Query>
void AppendOfKind(std::vector<Ptr<T>>& list, const Query& query) {
    ScratchList<Ptr<BuffContainer_Base>> all;
    query(static_cast<BuffContainerList&>(all));
    for (const auto& container : all) {
        if (auto kind = Cast<T>(container)) list.push_back(std::move(kind));
    }
}

// How a buff is made. Both actions run before it is registered, the second one on the buffs that come with
// it.
struct BuffCreateParam {
    BuffCreateId CreateId;  // unless its row names one
    BuffContainerAction SetupAction;
    BuffContainerAction SubSetupAction;
    const data::Buff* PriorityBuffInfo = nullptr;  // in place of the table's row; outlives the buff
    BuffRegisterFlag Flags{};
    Range SkillRange;  // with both ranges, the buff ends when they no longer meet
    Range AgentRange;
    bool (*IsKind)(const BuffContainer_Base&) = nullptr;  // refuses containers of other kinds
};

}  // namespace game::world
