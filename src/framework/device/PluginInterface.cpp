#include "framework/device/PluginInterface.h"

#include <algorithm>
#include <map>
#include <mutex>

#include "framework/bytes/Cryptography.h"
#include "framework/memory/CacheUtility.h"
#include "framework/settings/GameConstants.h"
#include "platform/crypto/Deflate.h"
#include "platform/device/Application.h"
#include "platform/file/Directory.h"
#include "platform/web/Reachability.h"
#include "platform/window/Screen.h"

namespace game {

namespace {

std::map<std::string, bool> s_preferences;

std::mutex s_pluginLock;
std::unique_ptr<PluginInterfaceBase> s_plugin;

// Moves so many bytes piece by piece into a stream that packs or unpacks.
bool CopyThrough(ZlibStream& coder, Stream& inStream, int inDataSize,
                 const PluginInterfaceBase::CopyAction& copyAction) {
    const auto buffer = CacheUtility::GetCache_ZBuffer();
    for (int total = 0; total < inDataSize;) {
        const auto wanted = std::min(buffer->size(), static_cast<size_t>(inDataSize - total));
        const auto count = inStream.Read(std::span(*buffer).first(wanted));
        if (count == 0) return false;
        const auto piece = std::span(*buffer).first(count);
        if (copyAction) copyAction(piece, total);
        coder.Write(piece);
        total += static_cast<int>(count);
    }
    coder.Finish();
    return true;
}

int Place(const std::optional<Bytes>& result, std::span<uint8_t> buffer) {
    if (!result || result->size() > buffer.size()) return -1;
    std::copy(result->begin(), result->end(), buffer.begin());
    return static_cast<int>(result->size());
}

}  // namespace

std::optional<Bytes> PluginInterfaceBase::GZInflate(ByteView inData, size_t outDataSize, bool nowrap) {
    try {
        return Inflate(inData, nowrap ? DeflateFormat::Raw : DeflateFormat::Zlib, outDataSize);
    } catch (const Exception&) {
        return std::nullopt;
    }
}

std::optional<Bytes> PluginInterfaceBase::GZDeflate(ByteView inData, size_t outDataSize, int level) {
    try {
        auto packed = Deflate(inData, DeflateFormat::Zlib, level);
        return packed.size() <= outDataSize ? std::optional(std::move(packed)) : std::nullopt;
    } catch (const Exception&) {
        return std::nullopt;
    }
}

bool PluginInterfaceBase::GZInflate(Stream& outStream, Stream& inStream, int inDataSize, bool nowrap,
                                    const CopyAction& copyAction) {
    try {
        const auto format = nowrap ? DeflateFormat::Raw : DeflateFormat::Zlib;
        return CopyThrough(*ZlibStream::Decompress(outStream, format), inStream, inDataSize, copyAction);
    } catch (const std::exception&) {
        return false;
    }
}

bool PluginInterfaceBase::GZDeflate(Stream& outStream, Stream& inStream, int inDataSize, int level) {
    try {
        return CopyThrough(*ZlibStream::Compress(outStream, DeflateFormat::Zlib, level), inStream, inDataSize,
                           nullptr);
    } catch (const std::exception&) {
        return false;
    }
}

std::string PluginInterfaceBase::CalcMD5(ByteView data) { return MakeMD5String(data); }

void PluginInterfaceBase::QuitApp() { Application::Quit(); }

bool PluginInterfaceBase::GetPreference_Bool(const std::string& key) {
    const auto found = s_preferences.find(key);
    return found != s_preferences.end() && found->second;
}
void PluginInterfaceBase::SetPreference_Bool(const std::string& key, bool val) { s_preferences[key] = val; }

Rect PluginInterfaceBase::GetSafeArea() { return Screen::SafeArea(); }
Vector2Int PluginInterfaceBase::GetNativeResolution() { return Screen::DisplaySize(); }

std::string PluginDesktop::GetAppVersion() { return Application::Version(); }
void PluginDesktop::LaunchAppStore(const std::string& id) { Application::OpenUrl(ConstWebUrl::STORE_URL()); }
std::string PluginDesktop::GetBundleId() { return Application::PackageId(); }
std::string PluginDesktop::GetFilesDirPath() { return Folders::PersistentData(); }
std::string PluginDesktop::GetCacheDirPath() { return Folders::PersistentData(); }
std::string PluginDesktop::GetTmpDirPath() { return Folders::TemporaryCache(); }

void PluginDesktop::IdleTimerDisabled(bool disabled) {
    if (!disabled) {
        _awakeScreen.reset();
    } else if (!_awakeScreen) {
        _awakeScreen.emplace();
    }
}

bool PluginDesktop::IsNetworkReachable() {
    return GetNetworkReachability() != NetworkReachability::NotReachable;
}
bool PluginDesktop::IsNetworkReachableMobile() {
    return GetNetworkReachability() == NetworkReachability::ByCarrier;
}

int64_t PluginDesktop::GetStorageFreeSpace(const std::string& path) {
    return static_cast<int64_t>(Directory::FreeBytes(path));
}

std::optional<Rect> PluginInterface::s_overwirteSafeArea;
std::optional<Vector2Int> PluginInterface::s_nativeResolution;

PluginInterfaceBase& PluginInterface::Plugin() {
    std::lock_guard guard(s_pluginLock);
    if (!s_plugin) s_plugin = std::make_unique<PluginDesktop>();
    return *s_plugin;
}

void PluginInterface::SetPlugin(std::unique_ptr<PluginInterfaceBase> plugin) {
    std::lock_guard guard(s_pluginLock);
    s_plugin = std::move(plugin);
    s_nativeResolution.reset();
}

std::optional<Bytes> PluginInterface::GZInflate(ByteView inData, size_t outDataSize, bool nowrap) {
    if (outDataSize == 0) return std::nullopt;
    return Plugin().GZInflate(inData, outDataSize, nowrap);
}

std::optional<Bytes> PluginInterface::GZDeflate(ByteView inData, size_t outDataSize, int level) {
    if (outDataSize == 0) return std::nullopt;
    return Plugin().GZDeflate(inData, outDataSize, level < 0 ? GZDeflate_DefaultLevel : level);
}

int PluginInterface::GZInflate(std::span<uint8_t> inBuffer, size_t outDataSize, ByteView inData,
                               bool nowrap) {
    return Place(GZInflate(inData, outDataSize, nowrap), inBuffer);
}
int PluginInterface::GZDeflate(std::span<uint8_t> inBuffer, size_t outDataSize, ByteView inData, int level) {
    return Place(GZDeflate(inData, outDataSize, level), inBuffer);
}

std::string PluginInterface::CalcMD5(ByteView data, int size) {
    if (size > static_cast<int64_t>(data.size()))
        throw ArgumentException("The range to hash runs past the data");
    return Plugin().CalcMD5(size > 0 ? data.first(static_cast<size_t>(size)) : data);
}

void PluginInterface::SetOverwirteSafeArea(const Rect& safeArea) {
    if (safeArea != Rect()) s_overwirteSafeArea = safeArea;
}

Rect PluginInterface::GetSafeArea(SafeAreaFlag flags) {
    const auto has = [flags](SafeAreaFlag flag) {
        return (static_cast<int>(flags) & static_cast<int>(flag)) != 0;
    };
    const bool isOverwritten = s_overwirteSafeArea && !has(SafeAreaFlag::IgnoreOverwrite);
    const auto area = isOverwritten ? *s_overwirteSafeArea : Plugin().GetSafeArea();
    if (has(SafeAreaFlag::IgnoreClip)) return area;
    const float x = std::max(area.x, 0.0f), y = std::max(area.y, 0.0f);
    return {x, y, std::min(static_cast<float>(Screen::Width()) - x, area.width),
            std::min(static_cast<float>(Screen::Height()) - y, area.height)};
}

Vector2Int PluginInterface::GetNativeResolution(bool force) {
    if (force || !s_nativeResolution) s_nativeResolution = Plugin().GetNativeResolution();
    return *s_nativeResolution;
}

void PluginInterface::QuitApp() {
    IsQuitApp = true;
    Plugin().QuitApp();
}

}  // namespace game
