#pragma once
#include "engine/scene/scene_object.h"
#include "engine/value/json.h"

// Scenes, templates and data assets as people write them.
//
//     { "name": "Lamp", "position": [0, 2, 0], "layer": "Obstacle",
//       "components": [ { "class": "Swing", "speed": 2, "post": "../Post" } ],
//       "children": [ ... ] }
//
// An object may start as a copy of a template ("template": "Lamp"); then its components and children change those that the copy has,
// each one, by class and by name, and add the others. "rect" with the fields of a RectTransform makes a UI rectangle.
//
// References are paths. To objects of the same file: "." is the object itself, "./Bulb" below it, "../Post" beside it, "/Street/Post"
// from the top; where a component is asked for, the first fitting one on that object is taken, or the one named behind a colon:
// "../Post:Swing". To anything else: the name of its file, or its path in the package where several have that name.
//
// What is wrong in a file is logged with the file, the line, the object and the member; the rest is loaded.
namespace Korvastel {

using ObjectTree = std::vector<std::shared_ptr<SceneObject>>; // roots that do not run yet

// A scene lies at "Scenes/NAME". None when it isn't there or is no JSON.
std::optional<ObjectTree> BuildScene(const std::string& name);
void StartScene(ObjectTree roots);

// Makes one object and everything below it run, from a few lines of JSON. Throws when the text is none.
SceneObject& MakeObject(std::string_view json, SceneObject* parent = nullptr);

// Remembers, as long as it lives, where the fields of each component and asset were read: for messages about them. What a copy has
// from its template unchanged has no place.
class AuthoredPlaces {
public:
    AuthoredPlaces();
    ~AuthoredPlaces();
    AuthoredPlaces(const AuthoredPlaces&) = delete;
    AuthoredPlaces& operator=(const AuthoredPlaces&) = delete;
    struct Place {
        std::string file, part; // as Resources::PlaceIn takes them
    };
    const Place* Find(const Object& object) const;
private:
    friend class TreeReader;
    std::unordered_map<const Object*, Place> _places;
    AuthoredPlaces* _outer;
};

} // namespace Korvastel
