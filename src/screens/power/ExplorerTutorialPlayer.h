/*
 * Declares the player of the explorer's power explanation, together with the record in local
 * storage that keeps it from being played automatically a second time.
 */
#pragma once

#include "net/storage/LocalDataSaveAndLoader.h"
#include "platform/record/Fields.h"
#include "platform/task/Task.h"

namespace game::data {
class MstConst;
}

namespace game::screens {

struct ICommonWireFrame;

struct ExplorerTrainingTutorialData {
    bool IsRead = false;
    FIELDS(ExplorerTrainingTutorialData, IsRead)
};

// Explains the explorer's power.
class ExplorerTutorialPlayer final : public Object {
public:
    Task<> PlayExplorerTutorialAsync();  // once on each machine
    // Shows the dialog whatever the stored flag says, so it can be repeated at will. The key picks
    // the message; the title and picture stay the same.
    Task<> Explain(std::string messageKey);

private:
    Inject<net::LocalDataSaveAndLoader<ExplorerTrainingTutorialData>> _storage;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<data::MstConst> _mstConst;
};

}  // namespace game::screens
