#include <gtest/gtest.h>

#include "platform/script/Interpreter.h"
#include "platform/task/Time.h"

namespace platform::script {
namespace {

std::string RunScript(const std::string& source) {
    std::string printed;
    const auto note = [&](const std::string& text) { printed += (printed.empty() ? "" : "|") + text; };
    Interpreter interpreter(source, note, note);
    if (interpreter.Compile()) {
        for (int i = 0; i < 100 && interpreter.IsRunning(); ++i) interpreter.Run(1);
    }
    return printed;
}

TEST(Script, MeansWhatItsWritersExpect) {
    const std::pair<const char*, const char*> cases[] = {
        {"print 1 + 2 * 3 ^ 2", "19"},
        {"print (1 + 2) * 3", "9"},
        {"print -2 ^ 2 ; print 7 % 4 ; print 1/4", "-4|3|0.25"},
        {"print 1 < 2 < 3 ; print 1 < 3 < 2", "1|0"},
        {"print 0.5 and 0.5 ; print 0.5 or 0.5 ; print not 0.25", "0.25|0.75|0.75"},
        {"f = function\nprint \"called\"\nreturn 1\nend function\nx = 0 and f\ny = 1 or f\nprint x + y", "1"},
        {"print \"a\" + 1 + \"b\" ; print \"ab\" * 2.5 ; print \"hello.txt\" - \".txt\" ; print \"say "
         "\"\"hi\"\"\"",
         "a1b|ababa|hello|say \"hi\""},
        {"x = [1, 2, 3, 4]\nprint x[-1] ; print x[1:3] ; print x[:-1] ; print x * 0.5 + [9]",
         "4|[2, 3]|[1, 2, 3]|[1, 2, 9]"},
        {"m = {\"a\": 1}\nm.b = 2\nm[\"c\"] = m.a + m.b\nprint m ; print m == {\"c\": 3, \"b\": 2, \"a\": 1}",
         "{\"a\": 1, \"b\": 2, \"c\": 3}|1"},
        {"for x in [1, 2, 3, 4]\nif x == 2 then continue\nif x == 4 then break\nprint x\nend for", "1|3"},
        {"for x in {\"k\": 5}\nprint x.key + x.value\nend for", "k5"},
        {"i = 3\nwhile i\ni -= 1\nprint i\nend while", "2|1|0"},
        {"x = 5\nif x < 3 then\nprint \"low\"\nelse if x < 6 then\nprint \"mid\"\nelse\nprint \"high\"\nend "
         "if",
         "mid"},
        {"if 0 then print 1 else print 2", "2"},
        {"add = function(a, b=10)\nreturn a + b\nend function\nprint add(1) ; print add(1, 2) ; print add(b: "
         "3, a: 4)\n"
         "g = @add\nprint g(5)",
         "11|3|7|15"},
        {"counter = function\nn = 0\nreturn function\nouter.n = outer.n + 1\nreturn outer.n\nend function\n"
         "end function\nc = counter\nc\nprint c",
         "2"},
        {"Animal = {\"name\": \"?\"}\nAnimal.speak = function(sound=\"...\")\nreturn self.name + sound\nend "
         "function\n"
         "Cat = new Animal\nCat.speak = function\nreturn super.speak(\" meows\")\nend function\n"
         "tom = new Cat\ntom.name = \"Tom\"\nprint tom.speak ; print tom isa Animal ; print 3 isa string",
         "Tom meows|1|0"},
        {"print \"b,a\".split(\",\").sort.join(\"-\") ; print [3, 1, 2].sort ; print \"Añb\".len ; print "
         "range(3, 1)",
         "a-b|[1, 2, 3]|3|[3, 2, 1]"},
        {"print \"x\".upper + \"Y\".lower ; print [1, [2]].indexOf([2]) ; print \"a\".hasIndex(1)", "Xy|1|0"},
    };
    for (const auto& [source, printed] : cases) EXPECT_EQ(RunScript(source), printed) << source;
}

TEST(Script, MistakesNameTheLineAndStopTheScript) {
    const std::pair<const char*, const char*> cases[] = {
        {"x = 1\nprint y", "line 2"},
        {"x = [1]\n\nprint x[3]", "line 3"},
        {"while 1\nprint 1", "Compiler"},
        {"print \"open", "doesn't end"},
        {"x = null\nx.foo = 1", "changed"},
        {"f = function(a)\nend function\nf 1, 2", "Too Many"},
        {"f = function\nf\nend function\nf", "Stack Overflow"},
        {"x = \"a\" * 1000000000", "Limit"},
        {"x = \"aaaa\"\nwhile true\nx = x + x\nend while", "Limit"},
        {"x = []\nwhile true\nx.push \"a\" * 1000000\nend while", "the texts grow too large"},
        {"x = 1 +* 2", "unexpected"},
    };
    for (const auto& [source, message] : cases)
        EXPECT_NE(RunScript(source).find(message), std::string::npos) << source << ": " << RunScript(source);
    EXPECT_NE(RunScript(std::string(100000, '(')).find("nesting"), std::string::npos);
}

TEST(Script, AnEndlessLoopCostsItsSliceAndGoesOnLater) {
    Interpreter script("i = 0\nwhile true\ni += 1\nend while");
    ASSERT_TRUE(script.Compile());
    script.Run(0.01);
    const double before = script.GetGlobal("i").Number();
    script.Run(0.01);
    EXPECT_TRUE(script.IsRunning());
    EXPECT_GT(script.GetGlobal("i").Number(), before);
    script.Stop();
    EXPECT_FALSE(script.IsRunning());
}

TEST(Script, HostFunctionsTakeNamesDefaultsAndTime) {
    PendingRef waits;
    Intrinsics::Create("Test::Ask").Takes("what").Takes("count", 2).TakesByName("isMulti").code =
        [&](const CallContext& context, const PendingRef& pending) -> Result {
        if (pending) return pending;
        if (context.Get("isMulti").Truth()) return context.Text("what") + context.Text("count");
        return waits = std::make_shared<Pending>();
    };
    Intrinsics::SetFallback("@ex", [](const std::string& text, const std::vector<std::string>& parameters) {
        std::vector<std::pair<std::string, Value>> values;
        for (const auto& parameter : parameters) values.emplace_back(parameter, text + "." + parameter);
        return values;
    });
    EXPECT_EQ(RunScript("print Test::Ask(\"a\", isMulti: 1) ; print Test::Ask(\"a\", @ex: \"boss\")"),
              "a2|aboss.count");

    Interpreter script("x = Test::Ask(\"b\")\nyield\ny = x + 1");
    ASSERT_TRUE(script.Compile());
    script.Run(1);
    script.Run(1);
    EXPECT_TRUE(script.GetGlobal("x").IsNull());
    waits->Complete(41);
    script.Run(1);
    EXPECT_EQ(script.GetGlobal("x").Number(), 41);
    EXPECT_TRUE(script.GetGlobal("y").IsNull());
    script.Run(1);
    EXPECT_EQ(script.GetGlobal("y").Number(), 42);
    EXPECT_FALSE(script.IsRunning());
    Intrinsics::Reset();
    EXPECT_FALSE(Intrinsics::Find("Test::Ask"));
}

}  // namespace
}  // namespace platform::script
