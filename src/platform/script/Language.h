/*
 * Gathers the operations behind the script language's operators as static functions on Values, so
 * Language keeps no state of its own. Print, Yield and Keep act on the Interpreter handed to them.
 */
#pragma once

#include "platform/script/Interpreter.h"

namespace platform::script {

// What operators do, and the functions that belong to the language.
struct Language {
    static MapRef TypeMap(const Value& value);  // its methods
    static Value GetElement(const Value& object, const Value& key);
    static void SetElement(const Value& object, const Value& key, Value value);
    static Value Slice(const Value& object, const Value& from, const Value& to);
    static Value Add(const Value& x, const Value& y);
    static Value Subtract(const Value& x, const Value& y);
    static Value Repeat(const Value& x, double factor);
    static bool IsA(const Value& value, const Value& type);
    static List Items(const Value& sequence);  // what "for" walks over
    static void Install(HashMap<std::string, std::shared_ptr<Intrinsic>>& functions);

    // Without an output function the text is dropped, which isn't an error.
    static void Print(Interpreter& interpreter, const std::string& text) {
        if (interpreter._standardOutput) interpreter._standardOutput(text);
    }
    // Only raises a flag and returns; the function that called it runs on.
    static void Yield(Interpreter& interpreter) { interpreter._isYielding = true; }
    static Value Keep(Interpreter& interpreter, List list) { return interpreter.Keep(std::move(list)); }

private:
    class Functions;
};

}  // namespace platform::script
