#include "scenes/bindings/CommonInstallers.h"

#include "net/storage/LocalDataSaveAndLoader.h"
#include "scenes/routing/CommonWireFrame.h"
#include "screens/settings/AgeSettingViewOpener.h"
#include "ui/common/CommonPresentReceiver.h"
#include "ui/layouts/StarStampProviders.h"
#include "usecases/common/BatchSelection.h"
#include "usecases/common/Grants.h"

namespace game::scenes {

void CommonInstaller::InstallBindings() {
    BindWithInterfaces<CommonWireFrame>().Single();
    BindWithInterfaces<screens::AgeSettingViewOpener, ui::CommonPresentReceiver>().Single().IfNotBound();
    BindWithInterfaces<usecases::BatchSelectionLocal,
                       net::LocalDataSaveAndLoader<usecases::BatchSelectionModelData>,
                       usecases::ExplorerGetEffectModelCreator, ui::GetStarStampEffectProvider,
                       ui::GetStartStampIconEffectProvider, ui::GetStartStampCharacterEffectProvider>()
        .Single();
}

}  // namespace game::scenes
