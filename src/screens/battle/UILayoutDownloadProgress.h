#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
}

namespace game::screens {

// What a battle's scene can show while it loads.
class UILayoutDownloadProgress final : public CancellationComponent {
public:
    void SetMessage(std::string text);

    std::function<void()> OnFrame;  // as long as it is seen

protected:
    void OnUpdate() override;

private:
    Serialized<Label> _message{"message"};
};

}  // namespace game::screens
