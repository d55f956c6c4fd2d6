#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/task/Task.h"

namespace game::data {
enum class EnumDeviceLinkAuthType : int32_t;
}
namespace game::ui {
class RZUIViewController;
}
namespace game::usecases {
struct DataLinkSearchParam;
}

namespace game::screens {

class SearchResultViewController;

// The screens around the tie between the player's game and an account elsewhere. Pages end as soon as they
// are shown, dialogs with their answer.
struct IPlatformLoginWireFrame {
    using Parent = Ptr<ui::RZUIViewController>;

    virtual ~IPlatformLoginWireFrame() = default;
    virtual Task<> ToSearchResult(Parent parent, usecases::DataLinkSearchParam param) = 0;
    virtual Task<> ToLinkFailed(Parent parent, std::string errorCode) = 0;
    virtual Task<bool> ToAlreadyDataLinkedDialog(Parent parent, data::EnumDeviceLinkAuthType type,
                                                 bool isAnotherLinked) = 0;  // true: to be untied
    virtual Task<> ToUnlinkedDialog(Parent parent) = 0;
    virtual Task<> ToLinkCompleteDialog(Parent parent) = 0;
    virtual Task<> ToDataDeleteConfirm(Ptr<SearchResultViewController> parent, std::string playerName,
                                       int64_t playerRank, data::EnumDeviceLinkAuthType authType,
                                       std::string authToken, std::string options = {}) = 0;
    // The game then starts anew.
    virtual void OnCompleteLink() = 0;
    virtual void OnUnlinked() = 0;
    virtual void OnFailedLink() = 0;
};

}  // namespace game::screens
