#include "platform/locale/StringTable.h"

#include <map>

#include "platform/file/Directory.h"
#include "platform/file/JsonFile.h"
#include "platform/file/Path.h"
#include "platform/task/Waits.h"

namespace platform {

namespace {

using StringTexts = std::map<std::string, std::string>;

std::string TablePath(std::string_view name, std::string_view locale) {
    return Path::Combine(Folders::Content(), "strings", name, std::string(locale) + ".json");
}

HashMap<std::string, Ref<StringTable>>& LoadedTables() {
    static auto* tables = new HashMap<std::string, Ref<StringTable>>;
    return *tables;
}

HashMap<int64_t, std::string> ReadTexts(const std::string& path) {
    HashMap<int64_t, std::string> texts;
    for (auto& [key, text] : ReadJsonFile<StringTexts>(path)) {
        texts.Set(StringTable::IdOf(key), std::move(text));
    }
    return texts;
}

}  // namespace

int64_t StringTable::IdOf(std::string_view key) {
    uint64_t hash = 0xcbf29ce484222325;  // FNV-1a
    for (const unsigned char c : key) hash = (hash ^ c) * 0x100000001b3;
    return hash == 0 ? 1 : static_cast<int64_t>(hash);
}

const std::string* StringTable::Find(const StringReference& reference) const {
    return reference.key.empty() ? _texts.Find(reference.id) : Find(reference.key);
}

Task<Ptr<StringTable>> StringTable::Load(std::string name, std::string locale, CancellationToken token) {
    token.ThrowIfCancellationRequested();
    const auto path = TablePath(name, locale);
    if (const auto* loaded = LoadedTables().Find(path)) co_return *loaded;
    if (!File::Exists(path)) co_return nullptr;
    auto texts = co_await wait::OnWorker([path] { return ReadTexts(path); }, token);
    auto& table = LoadedTables()[path];
    if (!table) table = New<StringTable>(std::move(texts));
    co_return table;
}

void StringTable::Release(std::string_view name, std::string_view locale) {
    LoadedTables().Remove(TablePath(name, locale));
}

}  // namespace platform
