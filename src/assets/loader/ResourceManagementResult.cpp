/*
 * Walks chains of wrapped exceptions, innermost last, to find a marked message or to pick the
 * exception a caller should see.
 */
#include "assets/loader/ResourceManagementResult.h"

namespace game::assets {

namespace {

// An exception that is not a platform::Exception has no inner one to give, so the chain ends
// there.
std::exception_ptr InnerOf(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const platform::Exception& e) {
        return e.Inner();
    } catch (...) {
        return nullptr;
    }
}

}  // namespace

bool HasMark(std::exception_ptr error, std::string_view mark) {
    for (; error; error = InnerOf(error)) {
        if (platform::MessageOf(error).find(mark) != std::string::npos) return true;
    }
    return false;
}

std::exception_ptr ConvertBundleException(std::exception_ptr error) {
    while (error) {
        const auto message = platform::MessageOf(error);
        if (message.find(c_bundleNetworkMark) != std::string::npos) {
            return std::make_exception_ptr(CustomAssetBundleNetworkException(message));
        }
        const auto inner = InnerOf(error);
        // Without this break, error would be null at the chain's end.
        if (!inner) break;
        error = inner;
    }
    return error;
}

}  // namespace game::assets
