#include "screens/battle/UILayoutDownloadProgress.h"

#include "platform/template/Template.h"
#include "platform/ui/Label.h"

namespace game::screens {

static const ComponentType<UILayoutDownloadProgress> s_downloadProgress;

void UILayoutDownloadProgress::SetMessage(std::string text) { _message->SetText(std::move(text)); }

void UILayoutDownloadProgress::OnUpdate() {
    if (OnFrame) OnFrame();
}

}  // namespace game::screens
