#include "framework/Platform.h"
#include "platform/camera/Material.h"
#include "platform/scene/Component.h"
#include "platform/template/Template.h"

namespace game {

// Knows the properties through which a shader would tell how often each part of the screen is drawn. It
// measures nothing by itself.
class OverdrawChecker final : public Component {
public:
    static constexpr int DivCount = 32;
    static constexpr int Interval = 10;

    const int ResultPropertyID = PropertyId("_Result");
    const int OverdrawTexPropertyID = PropertyId("_OverdrawTex");
    const int DivCountPropertyID = PropertyId("_DivCount");
    const int CountPropertyID = PropertyId("_Count");
    const int ResolutionPropertyID = PropertyId("_Resolution");
};

static const Template<OverdrawChecker> s_overdrawChecker{"Tools/OverdrawChecker"};

}  // namespace game
