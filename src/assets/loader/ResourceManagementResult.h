#pragma once

#include <exception>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/object/Exception.h"
#include "platform/record/Enum.h"

namespace game::assets {

ENUM(ResourceManagementResultType, Succeeded = 0, Failed_InvalidAddressable = -1,
     Failed_EmptyAssetKeyOrPath = -2, Failed_NotFound = -3, Failed_Exception = -4, Failed_CouldNotGet = -5);

// What an operation of the resource manager ends with, unless it throws.
template <class T>
struct ResourceManagementResult {
    ResourceManagementResultType Type = ResourceManagementResultType::Succeeded;
    T Value{};
    std::exception_ptr Exception;

    ResourceManagementResult() = default;
    ResourceManagementResult(ResourceManagementResultType type) : Type(type) {}
    ResourceManagementResult(T value) : Value(std::move(value)) {}
    ResourceManagementResult(std::exception_ptr exception)
        : Type(ResourceManagementResultType::Failed_Exception), Exception(std::move(exception)) {}

    bool IsSucceeded() const { return Type == ResourceManagementResultType::Succeeded; }
    explicit operator bool() const { return IsSucceeded(); }
};

ENUM(ResourceManagementExceptionType, None = 0, Initialize = 1, GetAsset = 2, GetAssetFromResources = 3,
     CreatePreDownloadInfo = 4, PreDownload = 5, UpdateCatalog = 6, AddCatalog = 7);

struct ResourceManagementExceptionInfo {
    ResourceManagementExceptionType Type = ResourceManagementExceptionType::None;
    std::vector<std::string> Values;
    std::exception_ptr Exception;
};

EXCEPTION(CatalogLoadException, Exception);
// A bundle could not be fetched because of the network.
EXCEPTION(CustomAssetBundleNetworkException, Exception);

// Failures of the catalog text loader and of bundle downloads are wrapped on their way; these marks in their
// messages tell them apart.
inline constexpr std::string_view c_catalogTextMark = "[ContentCatalogText]";
inline constexpr std::string_view c_bundleNetworkMark = "[CustomAssetBundleResource:NetworkError]";
// Messages by which error reports know a reference that was released once too often, and a bundle at no
// place.
inline constexpr std::string_view c_invalidReferenceText = "invalid asset reference.";
inline constexpr std::string_view c_invalidBundlePathText = "Invalid path in CustomAssetBundleProvider";
bool HasMark(std::exception_ptr error, std::string_view mark);  // also in inner exceptions
// The network exception when the chain has its mark, else the innermost exception.
std::exception_ptr ConvertBundleException(std::exception_ptr error);

}  // namespace game::assets
