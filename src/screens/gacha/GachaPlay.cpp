/*
 * Loads the screen on which a draw is performed and leaves the performance itself to the
 * sequencer. The tap area and the skip button are wired to the sequencer before the sequence
 * starts, so both work from its first moment. The sequence is started without being awaited, so
 * loading ends while the performance is still going on.
 */
#include "screens/gacha/GachaPlay.h"

#include "framework/async/AsyncFlow.h"
#include "platform/template/Template.h"
#include "screens/gacha/GachaPlayDirectionSequencer.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

struct UILayoutGachaPlay final : CancellationComponent {
    Serialized<ui::UIButton> tapArea{"tapArea"}, skipButton{"skipButton"};
    Serialized<SceneObject> touchIcon{"touchIcon"};
};
static const Template<UILayoutGachaPlay> s_gachaPlay{"Prefabs/UI/OutGame/Gacha/UI_Layout_GachaPlay"};

Task<> GachaPlayViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutGachaPlay>(s_gachaPlay.Address(), View()->GetSceneObject());
    if (!layout) throw InvalidOperationException("The performance of a draw has no layout");
    // Holds its own copy of the layout pointer, because the local one ends with this coroutine and
    // the button is touched later.
    layout->tapArea->SetButtonEvent({this, [this, layout] {
                                         layout->touchIcon->SetActive(false);
                                         _sequencer->OnTapArea();
                                     }});
    layout->skipButton->SetButtonEvent({this, [this] { _sequencer->OnSkip(); }});
    QuietenMusic();
    AsyncFlow::Run(_sequencer->StartSequence(this, _args.GachaPlayParam));
}
// The results of the last draw, which leave meanwhile, make it loud again.
Task<> GachaPlayViewController::ViewDidAppear() {
    QuietenMusic();
    return {};
}
void GachaPlayViewController::QuietenMusic() { _bgmPlayer->SetBgmVolumeScale(0.5f); }

}  // namespace game::screens
