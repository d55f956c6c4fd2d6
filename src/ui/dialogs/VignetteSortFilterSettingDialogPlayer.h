#pragma once

#include "ui/common/VignetteSortFilter.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"

namespace game::data {
class MstEventHarvestFestivalSpecialCharacters;
}
namespace game::net {
struct ITimeProvider;
}

namespace game::ui {

class UIDialogPartsCmnSort;
class UISortButton;

// Lets the player sort and filter the lists of the current window. Every tap counts at once; what has changed
// is stored when the dialog has gone. True means that the caller has to sort anew.
struct IVignetteSortFilterSettingDialogPlayer {
    virtual ~IVignetteSortFilterSettingDialogPlayer() = default;
    virtual Task<bool> PlayAsync(Ptr<RZUIViewController> parent) = 0;
    // Also by the bonus of an event, while one has any.
    virtual Task<bool> PlayAsyncFromFormation(Ptr<RZUIViewController> parent) = 0;
};

class VignetteSortFilterSettingDialogPlayer final
    : public Object,
      public Implements<IVignetteSortFilterSettingDialogPlayer> {
public:
    Task<bool> PlayAsync(Ptr<RZUIViewController> parent) override { return Play(parent, false); }
    Task<bool> PlayAsyncFromFormation(Ptr<RZUIViewController> parent) override;

private:
    Task<bool> Play(Ptr<RZUIViewController> parent, bool hasBonus);
    void SetupParts(const Ptr<UIDialogPartsCmnSort>& parts);

    Inject<VignetteSortFilterStorage> _vignetteSortFilterSettingSaver;
    Inject<ICommonConfirmDialogPlayer> _dialogPlayer;
    Inject<data::MstEventHarvestFestivalSpecialCharacters> _mstEventHarvestFestivalSpecialCharacters;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::ui
