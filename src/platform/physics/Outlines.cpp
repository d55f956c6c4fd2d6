/*
 * Collects the edges of the colliders in an area by letting Bullet draw their shapes into a list
 * instead of onto a screen.
 */
#include <LinearMath/btIDebugDraw.h>

#include "platform/physics/BulletMath.h"
#include "platform/physics/ColliderWorld.h"

namespace platform {

namespace {

class EdgeTaker final : public btIDebugDraw {
public:
    std::vector<Physics::Edge> edges;
    bool isTrigger = false;

    // Bullet breaks wireframes down into these lines. The color is dropped, and the trigger flag
    // comes from the collider being drawn.
    void drawLine(const btVector3& from, const btVector3& to, const btVector3&) override {
        edges.push_back({FromBullet(from), FromBullet(to), isTrigger});
    }
    void drawContactPoint(const btVector3&, const btVector3&, btScalar, int, const btVector3&) override {}
    void reportErrorWarning(const char*) override {}
    void draw3dText(const btVector3&, const char*) override {}
    void setDebugMode(int) override {}
    int getDebugMode() const override { return DBG_DrawWireframe; }
};

}  // namespace

std::vector<Physics::Edge> ColliderWorld::Outlines(const Bounds& area, int layerMask) {
    EdgeTaker taker;
    // Triggers are asked for too, as each edge says whether it belongs to one.
    for (const auto& [order, placed] : Near(area, layerMask, QueryTriggerInteraction::Collide)) {
        taker.isTrigger = placed->Owner().IsTrigger();
        _engine->world.setDebugDrawer(&taker);
        _engine->world.debugDrawObject(placed->Body()->getWorldTransform(),
                                       placed->Body()->getCollisionShape(), {});
    }
    // The world keeps a bare pointer to the local taker, which must not outlast this call. Without
    // colliders there may be no engine.
    if (_engine) _engine->world.setDebugDrawer(nullptr);
    // A member is not moved on return by itself, so this saves copying the list.
    return std::move(taker.edges);
}

std::vector<Physics::Edge> Physics::Outlines(const Bounds& area, int layerMask) {
    return ColliderWorld::Instance().Outlines(area, layerMask);
}

}  // namespace platform
