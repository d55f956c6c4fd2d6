/*
 * Keeps the preferences as one map in memory, backed by a JSON file in the data folder. Each
 * public call makes a Use, which locks the store and loads the file if the folder is a new one.
 * Changes are made on a copy of the map, and Replace writes the whole file before the copy takes
 * effect, so after a failed write memory still holds the old texts.
 */
#include "platform/file/Preferences.h"

#include <algorithm>
#include <map>
#include <mutex>

#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"

namespace platform {

namespace {

using PreferenceTexts = std::map<std::string, std::string, std::less<>>;

// The texts of the data folder in use; read again when that folder changes.
class StoredPreferences {
public:
    // The one store, locked for the scope that holds it.
    class Use {
    public:
        // The guard is set before the body runs, so Load is covered by the lock. The mutex isn't
        // recursive: a thread must not make a second Use while it holds one.
        Use() : _guard(Store()._lock) { Store().Load(); }
        StoredPreferences* operator->() const { return &Store(); }

    private:
        std::lock_guard<std::mutex> _guard;
    };

    const PreferenceTexts& Texts() const { return _texts; }

    void Replace(const PreferenceTexts& texts) {
        const auto json = WriteJson(texts);
        auto written = ReadJson<PreferenceTexts>(json);  // a text that was cut inside a character is mended
        File::WriteSafely(_path, BytesOf(json));
        _texts = std::move(written);
    }

private:
    static StoredPreferences& Store() {
        // Left alive on purpose, so it can still be used while other static objects are destroyed
        // at exit.
        static auto* store = new StoredPreferences;
        return *store;
    }

    void Load() {
        auto path = Path::Combine(Folders::PersistentData(), "preferences.json");
        if (path == _path) return;
        _texts.clear();
        if (File::Exists(path)) Read(path);
        // Set last, so that a load that throws is tried again by the next call for this folder.
        _path = std::move(path);
    }

    void Read(const std::string& path) {
        try {
            _texts = ReadJson<PreferenceTexts>(File::ReadAllText(path));
        } catch (const FormatException& error) {
            // Kept aside: somebody may still read it by eye.
            const auto aside = path + ".damaged";
            // Move refuses a target that exists, so an earlier damaged copy has to go first.
            File::Delete(aside);
            File::Move(path, aside);
            Log::Warning("The preferences were damaged and start anew; the old ones are in " + aside + ". " +
                         error.Message());
        }
    }

    std::mutex _lock;
    std::string _path;
    PreferenceTexts _texts;
};

}  // namespace

std::string Preferences::Get(std::string_view key, std::string_view fallback) {
    const StoredPreferences::Use stored;
    const auto found = stored->Texts().find(key);
    // The copy is made while the lock is still held.
    return std::string(found == stored->Texts().end() ? fallback : found->second);
}

bool Preferences::Has(std::string_view key) { return StoredPreferences::Use()->Texts().contains(key); }

void Preferences::Set(std::string_view key, std::string_view text) {
    const StoredPreferences::Use stored;
    const auto found = stored->Texts().find(key);
    // An unchanged text costs no write to the disk.
    if (found != stored->Texts().end() && found->second == text) return;
    auto texts = stored->Texts();
    texts[std::string(key)] = text;
    stored->Replace(texts);
}

void Preferences::Delete(std::string_view key) {
    const StoredPreferences::Use stored;
    auto texts = stored->Texts();
    if (texts.erase(std::string(key)) > 0) stored->Replace(texts);
}

void Preferences::DeleteAll() { StoredPreferences::Use()->Replace({}); }

}  // namespace platform
