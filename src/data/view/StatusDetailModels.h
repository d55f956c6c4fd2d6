#pragma once

#include "data/view/DetailEntries.h"

// What the detail screen of a character or an ornament needs.
namespace game::data {

struct StatusDetailEffectOption {
    bool IsDiscovery = false;  // shows that it is new
    bool IsDisableFavorite = false;
    data::ExplorerUpEffectOption ExplorerUpEffectOption;
};

struct StatusDetailEntryModel {
    std::shared_ptr<IDetailEntryModel> DetailEntryModel;
    data::StatusDetailEffectOption StatusDetailEffectOption;

    StatusDetailEntryModel(std::shared_ptr<IDetailEntryModel> detailEntryModel,
                           data::StatusDetailEffectOption statusDetailEffectOption)
        : DetailEntryModel(std::move(detailEntryModel)), StatusDetailEffectOption(statusDetailEffectOption) {}
    virtual ~StatusDetailEntryModel() = default;
};
using IStatusDetailEntryModel = StatusDetailEntryModel;

// Two entries beside each other.
struct GachaPickUpStatusDetailEntryModel final : StatusDetailEntryModel {
    std::shared_ptr<IDetailEntryModel> BeginDetailEntryModel;
    std::shared_ptr<IDetailEntryModel> SecondDetailEntryModel;

    GachaPickUpStatusDetailEntryModel(std::shared_ptr<IDetailEntryModel> beginDetailEntryModel,
                                      std::shared_ptr<IDetailEntryModel> secondDetailEntryModel)
        : StatusDetailEntryModel(beginDetailEntryModel, {.IsDisableFavorite = true}),
          BeginDetailEntryModel(std::move(beginDetailEntryModel)),
          SecondDetailEntryModel(std::move(secondDetailEntryModel)) {}
};

struct StatusDetailViewDefine {
    enum class LayoutType { Default, GachaPickup };
};

struct StatusDetailViewModel {
    StatusDetailViewDefine::LayoutType LayoutType = StatusDetailViewDefine::LayoutType::Default;
    data::StatusDetailEffectOption StatusDetailEffectOption;
    bool Is2DCharaFrame = false;
};

}  // namespace game::data
