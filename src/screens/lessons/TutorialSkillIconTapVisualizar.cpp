/*
 * Prompts the player to tap a skill card that is ready, one card at a time, while enemies are
 * within reach. One loop, run once per update, decides between hiding all icons, keeping the
 * present prompt and choosing a new card by priority. A prompt stays with its card until the skill
 * is used, and each use counts towards an optional limit. The flags for the boss area, hiding and
 * disposal can be changed from outside at any time, and the loop reads them on its next turn.
 */
#include "screens/lessons/TutorialSkillIconTapVisualizar.h"

#include <algorithm>
#include <limits>

#include "battle/enemies/EnemyGroupController.h"
#include "battle/parties/PlayerParty.h"
#include "framework/async/AsyncFlow.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/Waits.h"
#include "screens/hud/UIPartsCard.h"
#include "ui/tutorial/UIPartsSkillGuides.h"

namespace game::screens {

TutorialSkillIconTapVisualizar::TutorialSkillIconTapVisualizar(
    Ptr<battle::IInGameUISkillIconStatusGetter> skillIconStatusGetter, std::vector<std::string> priorityOrder,
    std::vector<Ptr<UIPartsCard>> skillButtons)
    : _skillIconStatusGetter(std::move(skillIconStatusGetter)),
      _priorityOrder(std::move(priorityOrder)),
      _skillButtons(std::move(skillButtons)) {}

// Which card

int TutorialSkillIconTapVisualizar::PriorityIndexOf(const std::string& name) const {
    // The smaller the index, the sooner the card is prompted; -1 means it never is.
    const auto found = std::ranges::find(_priorityOrder, name);
    return found == _priorityOrder.end() ? -1 : static_cast<int>(found - _priorityOrder.begin());
}

Task<> TutorialSkillIconTapVisualizar::MakeIcons(CancellationToken token) {
    // Icons are kept for later runs, so a second run makes no duplicates.
    if (!_tapIcons.empty()) co_return;
    for (const auto& card : _skillButtons) {
        if (PriorityIndexOf(card->Name()) < 0) continue;
        const auto icon = co_await ui::UIPartsSkillTapIcon::Create(card->GetSceneObject(), token);
        if (icon) _tapIcons.push_back({card, icon});
    }
}

// With the order B, A and both ready, B has index 0 and wins over A with 1. The pointer refers
// into _tapIcons, so that vector mustn't change while a prompt is held.
auto TutorialSkillIconTapVisualizar::GetPriorityTapIcon() const -> const TapIcon* {
    const TapIcon* first = nullptr;
    for (const auto& each : _tapIcons) {
        if (!each.card->IsOnSkill()) continue;
        if (!first || PriorityIndexOf(each.card->Name()) < PriorityIndexOf(first->card->Name()))
            first = &each;
    }
    return first;
}

// Compares addresses, so shown must come from _tapIcons; null hides them all. Called on every turn
// of the loop, it asks icons to appear or disappear repeatedly.
void TutorialSkillIconTapVisualizar::ShowOnly(const TapIcon* shown, const CancellationToken& token) const {
    for (const auto& each : _tapIcons) {
        AsyncFlow::Run(&each == shown ? each.icon->Appear(token) : each.icon->Disappear(token));
    }
}

// Who is near

bool TutorialSkillIconTapVisualizar::IsExistEnemyInRange(const Vector3& partyPos, float skillRange) const {
    return std::ranges::any_of(_enemyGroups, [&](const auto& group) {
        if (!group) return false;
        return std::ranges::any_of(group->GetControllers(), [&](const auto& enemy) {
            // Squares spare the root: at range 5, a distance of 4 gives 16 < 25. Exactly 5 is not
            // in range.
            return enemy && !enemy->IsDead() &&
                   (enemy->GetTransform()->Position() - partyPos).SqrMagnitude() < skillRange * skillRange;
        });
    });
}

// The smallest radius counts, so that an enemy called near is within reach of every member: 6, 4
// and 9 give 4.
static float SmallestSkillRange(const battle::PartyBaseController& party) {
    float range = std::numeric_limits<float>::max();
    for (const auto& member : party.GetControllers()) {
        if (member) range = std::min(range, member->Skill().CircleRangeRadius());
    }
    return range;
}

// The lesson

Task<> TutorialSkillIconTapVisualizar::ShowPrimarySkillTapIcon(int showIconDelay,
                                                               CancellationToken cancellationToken,
                                                               int showCountLimit) {
    // A second call returns here, before the guard below exists, and so can't end the run in
    // progress.
    if (std::exchange(_isShowingPrimarySkillTapIcon, true)) co_return;
    // Clears the flag on every way out, cancellation included, so that the lesson can be started
    // again.
    const auto end =
        OnRelease([self = Ref<TutorialSkillIconTapVisualizar>::Share(this)] { self->Dispose(); });
    co_await wait::Milliseconds(showIconDelay, false, LoopTiming::Update, cancellationToken);
    co_await MakeIcons(cancellationToken);
    _enemyGroups = FindAll<battle::EnemyGroupController>();
    const auto party = FindFirst<battle::PlayerPartyController>();
    if (!party) co_return;
    const float skillRange = SmallestSkillRange(*party);

    const TapIcon* prompted = nullptr;
    int useCount = 0;
    // Each continue passes through the yield, so no branch can spin within one update.
    for (; _isShowingPrimarySkillTapIcon; co_await wait::Yield(LoopTiming::Update, cancellationToken)) {
        const auto isNear = [&] {
            return IsExistEnemyInRange(party->PivotTransform()->Position(), skillRange);
        };
        if (_isHidden || (!_isBossArea && !isNear())) {
            // Forgetting the prompt here keeps an interruption from being counted as a use.
            ShowOnly(prompted = nullptr, cancellationToken);
            continue;
        }
        if (prompted && _skillIconStatusGetter->IsSelectingSkillState(prompted->card->Index())) {
            // The prompt is remembered: if the selection is dropped it comes back, and if the
            // skill is fired the use is counted.
            ShowOnly(nullptr, cancellationToken);  // the player is at it
            continue;
        }
        if (prompted && prompted->card->IsOnSkill()) {
            ShowOnly(prompted, cancellationToken);
            continue;
        }
        if (prompted) {  // it has been used
            ShowOnly(prompted = nullptr, cancellationToken);
            // With a limit of 2 the second use ends the lesson; 0 or less never does.
            if (++useCount >= showCountLimit && showCountLimit > 0) co_return;
            co_await wait::Milliseconds(showIconDelay, false, LoopTiming::Update, cancellationToken);
            // Things may have changed during the delay, so they are checked again before a new
            // prompt.
            if (_isHidden || !isNear()) continue;
        }
        // May be null when no card is ready; then all stay hidden and the next turn looks again.
        ShowOnly(prompted = GetPriorityTapIcon(), cancellationToken);
    }
}

}  // namespace game::screens
