#pragma once

#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/math/Rect.h"
#include "platform/scene/SceneObject.h"

namespace platform {
class Canvas;
}

namespace test {

// What a person can see of the scenes at this moment.
class Screenful {
public:
    Screenful();

    // Where the object is seen, in its middle; or why it isn't.
    struct Sight {
        platform::Vector2 middle;
        std::string hindrance;
        bool IsSeen() const { return hindrance.empty(); }
    };
    Sight Look(const platform::SceneObject& object) const;

    using Wish = std::function<bool(const platform::SceneObject&)>;
    // The foremost, also among those that aren't seen.
    static platform::Ptr<platform::SceneObject> FindAnywhere(const Wish& isWanted,
                                                             bool includeInactive = true);

private:
    // Lets nothing through.
    struct Cover {
        const platform::SceneObject* object;
        platform::Rect area;
        int order;
    };

    void Add(const platform::Canvas& canvas, const platform::SceneObject& object, float alpha);

    std::vector<Cover> _covers;
    std::unordered_map<const platform::SceneObject*, int> _order;  // of drawing
};

std::string TextOn(const platform::SceneObject& object);  // of its label, as it is read; empty without one

}  // namespace test
