/*
 * Registers the script functions that play and stop effects. The play functions come in pairs
 * built by one loop: the plain form returns what the listener answers at once, while the Wait form
 * passes a callback that completes a Pending with the id or ids. Both forms build the same
 * EffectRequest from the call's arguments, and an empty path fails before the listener is asked.
 */
#include "script/functions/FunctionEffect.h"

#include "framework/math/EnumFlag.h"

namespace game::script {

void Function_Effect::OnRegister() {
    using Listener = IFunctionListener_Effect;
    const auto request = [](Context c) {
        return EffectRequest{c.Text("path"), EvalEnumFlag<PlayEffectFlag>(c.Text("flags")),
                             c.Text("managedName"), Vector(c, "position"), Rotation(c, "rotation")};
    };
    for (const bool waits : {false, true}) {
        const std::string wait = waits ? "Wait" : "";
        // A Wait form succeeds with an id or a list and so fails with null, while the plain form
        // fails with 0.
        const Value failure = waits ? Value() : Value(0);
        Add(
            "Effect::" + wait + "Play", "path position rotation ?flags ?managedName",
            [=](Listener& l, Module m, Context c) -> ScriptResult {
                if (c.Text("path").empty()) return failure;
                if (!waits) return l.PlayEffect(m, request(c), nullptr);
                return Wait(
                    [&](const PendingRef& pending) {
                        return l.PlayEffect(m, request(c), [pending](const std::string& id) {
                            // The listener reports an effect that never came about with an empty
                            // id, which the script sees as null, like any other failure.
                            pending->Complete(id.empty() ? Value() : Value(id));
                        });
                    },
                    failure);
            },
            failure);
        Add(
            "Effect::" + wait + "PlayOL",
            "attachFlags objectLabel path position rotation ?flags ?managedName",
            [=](Listener& l, Module m, Context c) -> ScriptResult {
                const ObjectSelection selection{c.Text("attachFlags"), Label(c)};
                if (c.Text("path").empty()) return failure;
                if (!waits) return l.PlayEffectOL(m, selection, request(c), nullptr);
                return Wait(
                    [&](const PendingRef& pending) {
                        return l.PlayEffectOL(
                            m, selection, request(c), [pending](const std::vector<std::string>& ids) {
                                pending->Complete(ids.empty() ? Value() : ToScriptList(ids));
                            });
                    },
                    failure);
            },
            failure);
    }
    Add("Effect::Stop", "id immediate", [](Listener& l, Module, Context c) {
        const auto ids = TextsOf(c.Get("id"));
        // Without ids the listener is not asked and the answer is false.
        return !ids.empty() && l.StopEffect(ids, c.Get("immediate").Truth());
    });
}

}  // namespace game::script
