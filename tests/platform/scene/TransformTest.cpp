#include <gtest/gtest.h>

#include <array>
#include <random>

#include "platform/math/Quaternion.h"
#include "platform/math/Vector3.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Transform.h"
#include "platform/text/Number.h"
#include "tests/support/Seeds.h"

namespace platform {
namespace {

// A restless tree: objects turn, mirror, shrink and change their parents. Scales are even but for their
// signs, so that no object is skewed and every placement can be told as position, turn and scale.
class Tree {
public:
    explicit Tree(uint32_t seed) : _random(seed) {
        for (auto& watcher : _watchers) {
            _all.push_back(SceneObject::Create("thing")->GetTransform());
            _all.back()->AddMoveListener(watcher);
        }
    }

    std::string Change() {
        auto& object = *_all[Pick(8)];
        const auto other = _all[Pick(8)];
        const Matrix4x4 before = object.LocalToWorld();
        switch (Pick(9)) {
            case 0:
                object.SetLocalPosition(Point());
                return {};
            case 1:
                object.SetLocalScale(Scale());
                return {};
            case 2:
                object.SetLocalRotation(Turn());
                return {};
            case 3: {
                const auto point = Point();
                object.SetPosition(point);
                return Fault(object.Position(), point, "SetPosition");
            }
            case 4: {
                const auto turn = Turn();
                object.SetRotation(turn);
                return Fault(object.Forward() + object.Up() * 2, turn * Vector3{0, 2, 1}, "SetRotation");
            }
            case 5: {
                const auto scale = Scale();
                object.SetLossyScale(scale);
                return Fault(object.LossyScale(), scale, "SetLossyScale");
            }
            case 6: {
                const auto point = Point();
                object.LookAt(point);
                return Fault(object.Forward(), (point - object.Position()).Normalized(), "LookAt");
            }
            case 7:
                if (other->GetSceneObject()->IsChildOf(*object.GetSceneObject())) return {};
                object.SetParent(other, false);
                return {};
            default:
                if (other->GetSceneObject()->IsChildOf(*object.GetSceneObject())) return {};
                object.SetParent(Pick(3) == 0 ? nullptr : other);
                return Difference(object.LocalToWorld(), before, "SetParent");
        }
    }

    std::string Check() {
        for (size_t i = 0; i < _all.size(); ++i) {
            const auto& object = _all[i];
            Matrix4x4 chain = Matrix4x4::Identity;
            for (auto at = object; at; at = at->Parent())
                chain = Matrix4x4::TRS(at->LocalPosition(), at->LocalRotation(), at->LocalScale()) * chain;
            auto fault = Difference(object->LocalToWorld(), chain, "LocalToWorld");
            if (fault.empty() && !_watchers[i].isTold)
                fault = Difference(chain, _watchers[i].known, "a move that nobody was told of");
            _watchers[i].known = chain;
            _watchers[i].isTold = false;
            const auto placed = Matrix4x4::TRS(object->Position(), object->Rotation(), object->LossyScale());
            if (fault.empty()) fault = Difference(placed, chain, "position, rotation and scale");
            const auto point = Point();
            const auto world = object->TransformPoint(point);
            if (fault.empty()) fault = Fault(object->InverseTransformPoint(world), point, "back");
            if (!fault.empty()) return fault;
        }
        return {};
    }

private:
    struct Watcher final : MoveListener {
        void OnMoved() override { isTold = true; }
        bool isTold = true;
        Matrix4x4 known;
    };

    int Pick(int count) { return static_cast<int>(_random() % static_cast<unsigned>(count)); }
    float Number(float most) { return std::uniform_real_distribution<float>(-most, most)(_random); }
    Vector3 Point() { return {Number(5), Number(5), Number(5)}; }
    Quaternion Turn() { return Quaternion::Euler(Number(180), Number(180), Number(180)); }
    Vector3 Scale() {
        const float size = std::array{0.8f, 1.0f, 1.25f}[static_cast<size_t>(Pick(3))];
        return {Pick(3) ? size : -size, Pick(3) ? size : -size, Pick(3) ? size : -size};
    }
    static std::string Fault(const Vector3& is, const Vector3& expected, const char* what) {
        if ((is - expected).Magnitude() <= 1e-3f * (1 + expected.Magnitude())) return {};
        std::string text = what;
        for (int axis = 0; axis < 3; ++axis)
            text += " " + ToText(is[axis]) + " instead of " + ToText(expected[axis]);
        return text;
    }
    static std::string Difference(const Matrix4x4& is, const Matrix4x4& expected, const char* what) {
        for (const auto& point : {Vector3::Zero, Vector3::Right, Vector3::Up, Vector3::Forward}) {
            const auto fault = Fault(is.MultiplyPoint(point), expected.MultiplyPoint(point), what);
            if (!fault.empty()) return fault;
        }
        return {};
    }

    std::mt19937 _random;
    std::vector<Ptr<Transform>> _all;
    std::array<Watcher, 8> _watchers;
};

TEST(Transform, IsWhatTheMatricesOfItsParentsGive) {
    for (const auto seed : Seeds(60)) {
        Tree tree(seed);
        for (int step = 0; step < 100; ++step) {
            auto fault = tree.Change();
            if (fault.empty() && step % 3 != 0) fault = tree.Check();
            ASSERT_EQ(fault, "") << "seed " << seed << ", step " << step;
        }
        EngineScene::EndAll();
    }
}

TEST(Transform, KeepsItsSizeHoweverOftenItTurns) {
    const auto wheel = SceneObject::Create("wheel")->GetTransform();
    for (int i = 0; i < 200'000; ++i) wheel->Rotate({1, 0.5f, 0});
    EXPECT_NEAR(wheel->TransformPoint({1, 0, 0}).Magnitude(), 1, 1e-5f);
    EngineScene::EndAll();
}

}  // namespace
}  // namespace platform
