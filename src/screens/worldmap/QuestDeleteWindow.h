#pragma once

#include "platform/container/Inject.h"
#include "screens/routing/Windows.h"
#include "screens/worldmap/MapWindow.h"
#include "screens/worldmap/SurveyServices.h"

namespace platform {
template <class T>
class IFactory;
}

namespace game::screens {

struct QuestDeleteWindowViewModel {
    std::string Title, Description, CautionMessage, YesButtonText, NoButtonText;
};

// Asks before something is lost for good.
class QuestDeleteWindowViewController final : public MapWindow {
public:
    using Args = QuestDeleteWindowViewModel;
    explicit QuestDeleteWindowViewController(Args texts) : _texts(std::move(texts)) {}

    bool IsConfirmed() const { return _isConfirmed; }

protected:
    Task<> ViewDidLoad() override;

private:
    const Args _texts;
    bool _isConfirmed = false;
};

class RemoveDungeonYesNoDialogPlayer final : public Object,
                                             public Implements<IRemoveDungeonYesNoDialogPlayer> {
public:
    Task<bool> PlayDialogAsync(Ptr<ui::RZUIViewController> parent, std::string dungeonName,
                               const data::Item* addItem, int addItemNum, CancellationToken token) override;

private:
    Windows _windows;
    Inject<IFactory<QuestDeleteWindowViewController>> _questDeleteWindowFactory;
};

}  // namespace game::screens
