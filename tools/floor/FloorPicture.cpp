#include "tools/floor/FloorPicture.h"

#include "platform/draw/Painter.h"

using namespace game;
using namespace game::battle;

namespace {

using Flag = TerrainGridFlag;

class FloorPainter {
public:
    FloorPainter(Painter& painter, const FloorGenerator& floor)
        : _painter(painter), _floor(floor), _terrain(*floor.Terrain()) {}

    void Paint() {
        for (int y = 0; y < _terrain.Size().y; ++y) {
            for (int x = 0; x < _terrain.Size().x; ++x) PaintCell(x, y);
        }
        PaintWalls();
        PaintRoute();
        PaintObjects();
        PaintGimmicks();
        for (const auto& enemy : _floor.Installations()->EnumerateEnemy()) PaintEnemies(enemy, {});
        PaintMark(_terrain.EndPosition(), 0.5f, Color{1, 0.85f, 0.2f, 0.5f});
    }

private:
    void PaintCell(int x, int y) {
        const auto& grid = *_terrain.GetGrid(x, y);
        auto color = Color{0.55f, 0.68f, 0.42f};
        if (grid.IsFlag(Flag::SpecialGround)) color = {0.62f, 0.62f, 0.72f};
        if (grid.IsFlag(Flag::Road)) color = {0.72f, 0.64f, 0.48f};
        if (grid.IsFlag(Flag::Route)) color = Color::Lerp(color, {0.95f, 0.92f, 0.7f}, 0.45f);
        if (grid.IsFlag(Flag::Hit)) color = {0.33f, 0.31f, 0.36f};
        if (grid.IsFlag(Flag::Unreachable)) color = {0.2f, 0.2f, 0.22f};
        _painter.FillRect({float(x) + 0.02f, float(y) + 0.02f, 0.96f, 0.96f}, color);
        if (grid.IsFlag(Flag::EnemyRoute)) PaintMark({x + 0.5f, y + 0.5f}, 0.1f, {0.8f, 0.3f, 0.8f});
    }

    void PaintWalls() {
        for (const auto& wall : _floor.Installations()->EnumerateWall()) {
            if (wall.Wall->Type == WallType::Unreachable) continue;
            for (int x = 0; x < wall.Wall->Size.x; ++x) {
                for (int y = 0; y < wall.Wall->Size.y; ++y) {
                    if (wall.Wall->GetFlags(x, y) != WallFlag::Hit) continue;
                    const float shade = 0.35f + 0.05f * float(wall.Id % 5);
                    _painter.FillRect({float(wall.Position.x + x), float(wall.Position.y + y), 1, 1},
                                      {shade, shade * 0.9f, shade * 0.85f});
                }
            }
        }
    }

    void PaintRoute() {
        const auto& route = _terrain.FixedRoutes();
        for (size_t i = 0; i < route.size(); ++i) {
            const float along = float(i) / float(route.size());
            PaintMark({route[i].x + 0.5f, route[i].y + 0.5f}, 0.08f,
                      {0.2f, 0.4f + 0.5f * along, 0.9f - 0.6f * along});
        }
    }

    void PaintObjects() {
        for (const auto& object : _floor.Installations()->EnumerateFieldObject()) {
            for (int i = 0; i < object.CellCount(); ++i) {
                const auto& setting = object.IndividualSettings[i];
                if (setting && setting->IsInvalid) continue;
                const Vector2 at{object.Position.x + float(i % object.Size.x) + 0.5f,
                                 object.Position.y + float(i / object.Size.x) + 0.5f};
                const float alpha = object.Hide.IsHideTarget ? 0.4f : 1;
                switch (object.FieldObject->Type) {
                    case FieldObjectType::Coin:
                        PaintMark(at, setting ? 0.3f : 0.2f, {1, 0.8f, 0.1f, alpha});
                        break;
                    case FieldObjectType::Breakable:
                        PaintBox(at, 0.5f, {0.6f, 0.35f, 0.15f, alpha});
                        break;
                    case FieldObjectType::GameClearItem:
                        PaintBox({object.Position.x, object.Position.y}, 0.9f, {1, 0.55f, 0.1f});
                        break;
                    default:
                        PaintMark(at, 0.15f, {0.2f, 0.5f, 0.2f});
                }
            }
        }
    }

    void PaintGimmicks() {
        for (const auto& gimmick : _floor.Installations()->EnumerateGimmick()) {
            if (gimmick.SpawnEnemy) {
                const bool isAround =
                    gimmick.SpawnEnemy->ExtensionGimmick == data::EnumMapGimmickType::EncloseEnemy;
                PaintEnemies(gimmick.SpawnEnemy->Enemy, isAround ? gimmick.Position : Vector2());
                PaintBox(gimmick.Position, 0.3f, {0.8f, 0.2f, 0.9f});
            } else {
                const auto at = gimmick.PositionEvent->Position + Vector2{0.5f, 0.5f};
                PaintBox(at, 0.3f, {0.9f, 0.3f, 0.9f});
            }
        }
    }

    void PaintEnemies(const InstallationEnemy& enemy, Vector2 origin) {
        const bool isBoss = enemy.EnemyGroupParam->IsFlag(MGEnemyGroupFlag::Boss);
        for (const auto& spawn : enemy.Spawns)
            PaintMark(spawn.Position + origin, isBoss ? 0.6f : 0.28f,
                      {0.9f, 0.15f, 0.1f, spawn.Hide.IsHideTarget ? 0.4f : 1.0f});
    }

    void PaintMark(Vector2 at, float radius, const Color& color) {
        _painter.FillRounded({at.x - radius, at.y - radius, radius * 2, radius * 2}, radius, color);
    }
    void PaintBox(Vector2 at, float side, const Color& color) {
        _painter.FillRect({at.x - side / 2, at.y - side / 2, side, side}, color);
    }

    Painter& _painter;
    const FloorGenerator& _floor;
    const Terrain& _terrain;
};

}  // namespace

void DrawFloor(Painter& painter, const FloorGenerator& floor, Vector2 corner, float cellSize) {
    painter.SetTransform(Transform2D::At(corner, cellSize));
    FloorPainter(painter, floor).Paint();
}
