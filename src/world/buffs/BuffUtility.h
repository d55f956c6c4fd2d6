#pragma once

#include <algorithm>

#include "platform/collection/HashSet.h"
#include "world/buffs/IBuffModule.h"

namespace game::world {

struct BuffUtility {
    static BuffId MakeChildBuffId(BuffId parentId, BuffId childId);  // "parent:child"

    // Keywords stand between blanks, "|" and ",".
    static std::vector<BuffKey> GetKeyFromSplitKeywords(std::string_view keyword);
    // Of what removes buffs: "*" alone becomes the empty key, which stands for all.
    static std::vector<BuffKey> GetUnregisterKeyFromSplitKeywords(std::string_view keyword);

    static MultiValue ClampBuffValue(RawBuffValue buffValue, const std::optional<BuffValueLimit>& limit = {});

    static bool Contains(BuffKeys keys, BuffKey key) { return std::ranges::find(keys, key) != keys.end(); }
    static void AddOnce(std::vector<BuffKey>& keys, BuffKey key) {
        if (!Contains(keys, key)) keys.push_back(key);
    }

    class FlagScope {  // sets a flag for a while
    public:
        explicit FlagScope(bool& flag) : _flag(flag) { _flag = true; }
        FlagScope(const FlagScope&) = delete;
        ~FlagScope() { _flag = false; }

    private:
        bool& _flag;
    };
};

// Remembers buffs that belong together, so that they end together. Without a module it holds nothing.
class BuffHolder {
public:
    BuffHolder() = default;
    explicit BuffHolder(Ptr<IBuffModule> module) : _module(std::move(module)) {}

    bool IsValid() const { return bool(_module); }
    bool HasHolding() const { return !_uniqueIds.IsEmpty(); }
    void Add(BuffUniqueId uniqueId);
    void Add(const Ptr<BuffContainer_Base>& container);
    void Remove(BuffUniqueId uniqueId) { _uniqueIds.Remove(uniqueId); }
    void Remove(const Ptr<BuffContainer_Base>& container);
    void RemoveAll();  // ends them
    void Dispose();    // and holds no more

private:
    Ptr<IBuffModule> _module;
    HashSet<BuffUniqueId> _uniqueIds;
};

}  // namespace game::world
