#pragma once

#include <string>
#include <string_view>

#include "platform/collection/HashMap.h"
#include "platform/object/Object.h"
#include "platform/task/Task.h"

namespace platform {

class CancellationToken;

// Names a text by its key or, without one, by the key's number. Empty without either.
struct StringReference {
    std::string key;
    int64_t id = 0;
    bool IsEmpty() const { return key.empty() && id == 0; }
};

// The texts of one collection in one language: strings/NAME/LOCALE.json in the content, keys with their
// texts.
class StringTable final : public Object {
public:
    explicit StringTable(HashMap<int64_t, std::string> texts) : _texts(std::move(texts)) {}

    static int64_t IdOf(std::string_view key);  // the same in every language and every version; never 0

    const std::string* Find(std::string_view key) const { return _texts.Find(IdOf(key)); }
    const std::string* Find(const StringReference& reference) const;

    // Reads the table, or gives the one that is loaded already; none when the content has no such file. The
    // texts stay loaded until Release.
    static Task<Ptr<StringTable>> Load(std::string name, std::string locale, CancellationToken token);
    static void Release(std::string_view name, std::string_view locale);

private:
    HashMap<int64_t, std::string> _texts;
};

}  // namespace platform
