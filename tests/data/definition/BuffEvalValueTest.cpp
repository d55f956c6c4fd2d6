#include "data/definition/BuffEvalValue.h"

#include <gtest/gtest.h>

#include <map>

namespace game::data {
namespace {

// The owner has "B1"; the statements belong to a buff of value 4 that started 12 seconds ago.
class SomeBuffs final : public IBuffReader {
public:
    std::optional<double> Read(const std::string& buffId, Reading reading) const override {
        if (buffId.empty()) return reading == Reading::Current ? 0 : reading == Reading::Raw ? 4 : 12;
        if (buffId == "B1") return reading == Reading::Current ? 3 : reading == Reading::Raw ? -2 : 1;
        return std::nullopt;
    }
};

TEST(BuffStatements, ComputeTheValue) {
    const struct {
        std::vector<std::string> statements;
        double value;  // beginning with 10
    } cases[] = {
        {{}, 10},
        {{"value*2"}, 0},  // no assignment: a text that is no number
        {{"*=2"}, 20},
        {{"=5"}, 5},
        {{"5"}, 5},
        {{"value=1,000"}, 1000},
        {{"value=1e2"}, 100},
        {{"value/=0"}, 0},
        {{"value%=0"}, 0},
        {{"%=4"}, 2},
        {{"<a>+=[B1.rawvalue]", "value=<a.abs>"}, 2},
        {{"<A>=7", "=<a.minus>"}, -7},
        {{"<a>=5", "=<a.clampplus>"}, 0},
        {{"<a>=-5", "=<a.clampplus>"}, -5},
        {{"<a>=-5", "=<a.clampminus>"}, 0},
        {{"<a>=5", "=<a.other>"}, 0},
        {{"<a.abs>=5", "=<a>"}, 0},  // only the plain variable takes a value
        {{"@if [B1] > 0", "value=10", "value+=1"}, 11},
        {{"@if [B1] > 3 2", "value=1", "value=2", "+=5"}, 15},
        {{"@IF [B1],>=,3", "=1"}, 1},
        {{"@ifnot <x> >= 3", "=1"}, 1},
        {{"@ifnot <x> = 0", "=1"}, 10},
        {{"@if <a>>3", "=1"}, 1},  // does nothing
        {{"@skip", "=1"}, 10},
        {{"@skip 0", "=1"}, 1},
        {{"@skip x", "=1"}, 1},
        {{"@skip -1", "=1", "=2"}, 10},
        {{"@skip", "  ", "=1"}, 1},  // blanks are a statement
        {{"@skip", "", "=1"}, 10},   // nothing is none
        {{"@wait 3", "+=1"}, 11},
        {{"=[@this]"}, 0},
        {{"=[@This.rawvalue]"}, 4},
        {{"=[.rawvalue]"}, 4},
        {{"=[]"}, 0},
        {{"=[@this:elapsedtime]"}, 12},
        {{"=[Other]"}, 0},
        {{"=[Other.default1]"}, 1},
        {{"=[B1.default1]"}, 3},
        {{"=[B1.rawdefault1]"}, -2},
        {{"=[B1.other]"}, 0},
        {{"[B1]=[B1]"}, 10},
    };
    for (const auto& each : cases) {
        std::string program;
        for (const auto& statement : each.statements) program += statement + "; ";
        EXPECT_EQ(BuffEvalValue(each.statements).Eval(10, SomeBuffs()), each.value) << program;
    }
}

TEST(BuffStatements, MayHaveManyVariables) {
    std::vector<std::string> statements;
    for (int i = 0; i < 40; ++i) statements.push_back("<v" + std::to_string(i) + ">=" + std::to_string(i));
    statements.push_back("=<v39>");
    const BuffEvalValue program(statements);
    EXPECT_EQ(program.Eval(0, SomeBuffs()), 39);
    EXPECT_EQ(program.Eval(0, SomeBuffs()), 39) << "each run begins anew";
}

}  // namespace
}  // namespace game::data
