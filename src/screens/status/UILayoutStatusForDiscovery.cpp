/*
 * Every SetData overload ends in ShowDiscovered: each builds a subject from a character variant or
 * an ornament, directly or through the shorter overload. ShowDiscovered first fills the picture
 * book part and then hands subject, model and token to ShowSubject. The task it returns is the one
 * from ShowSubject, so a caller waits for exactly that.
 */
#include "screens/status/UILayoutStatusForDiscovery.h"

#include "platform/template/Template.h"
#include "ui/widgets/UIPictureBookVignetteDetail.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<UILayoutStatusForDiscovery> s_statusForDiscovery{
    "Prefabs/UI/OutGame/Status/UI_Layout_Status_For_Discovery"};

Task<Ptr<UILayoutStatusForDiscovery>> UILayoutStatusForDiscovery::Create(Ptr<SceneObject> parent) {
    return ui::CreateWidget<UILayoutStatusForDiscovery>(s_statusForDiscovery.Address(), std::move(parent));
}

Task<> UILayoutStatusForDiscovery::ShowDiscovered(Subject subject, data::UIStatusModel param,
                                                  CancellationToken token) {
    // The texts are read here, before param is moved into ShowSubject; after that move its strings
    // can no longer be relied on.
    _pictureBookVignetteDetail->Setup(param.FlavorText, param.Habit.HabitText, param.Habit.DiscoveryAreaText,
                                      param.Habit.HabitIconId);
    return ShowSubject(std::move(subject), std::move(param), true, std::move(token));
}

Task<> UILayoutStatusForDiscovery::SetData(data::CharacterVariant variant, data::UIStatusModel param,
                                           CancellationToken token) {
    return ShowDiscovered(SubjectOf(variant, param), std::move(param), std::move(token));
}
// The skills, the diorama, the layout type and the flag stay unnamed because nothing here reads
// them; just variant and param go on to the shorter overload.
Task<> UILayoutStatusForDiscovery::SetData(data::CharacterVariant variant, const data::LeaderSkill*,
                                           const data::DiscoverySkill*, const data::Diorama*,
                                           const data::Skill*, data::UIStatusModel param,
                                           data::StatusDetailViewDefine::LayoutType, bool,
                                           CancellationToken token) {
    return SetData(std::move(variant), std::move(param), std::move(token));
}
// master must not be null, since it is dereferenced at once.
Task<> UILayoutStatusForDiscovery::SetData(const data::Ornament* master, data::UIStatusModel param, bool,
                                           CancellationToken token) {
    return ShowDiscovered(SubjectOf(*master, param), std::move(param), std::move(token));
}

}  // namespace game::screens
