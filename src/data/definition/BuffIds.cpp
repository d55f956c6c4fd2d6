/*
 * Keeps a single copy of each different text in a locked set, whose addresses serve TextId as
 * identities.
 */
#include "data/definition/BuffIds.h"

#include <mutex>
#include <unordered_set>

#include "platform/collection/Key.h"

namespace game::data {

namespace {

// Being transparent, it lets find take a view without building a string.
struct TextHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return HashText(text); }
};

}  // namespace

const std::string* InternText(std::string_view text) {
    static std::mutex s_lock;
    static std::unordered_set<std::string, TextHash, std::equal_to<>> s_texts;
    const std::scoped_lock lock(s_lock);
    const auto known = s_texts.find(text);
    // Elements of an unordered_set stay in place when it grows, and nothing is erased here, so the
    // address remains valid.
    return &*(known != s_texts.end() ? known : s_texts.emplace(text).first);
}

}  // namespace game::data
