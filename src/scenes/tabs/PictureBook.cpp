#include "scenes/tabs/PictureBook.h"

#include "platform/camera/Camera.h"
#include "platform/template/Template.h"

namespace game::scenes {

static const Template<PictureBookInstaller> s_pictureBookScene{"Scenes/OutGame/PictureBook"};

void PictureBookInstaller::InstallBindings() {
    Bind<Camera>().Instance(Ptr<Camera>(_baseCamera)).WithId("PictureBookCamera");
}

Ref<ui::RZUIViewController> PictureBook::FirstPage() { return nullptr; }

}  // namespace game::scenes
