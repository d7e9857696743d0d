#pragma once
#include "engine/types/type_builder.h"

namespace Korvastel {

// Something that lies in the content package. It is loaded once and stays, so fields may refer to it freely.
class Asset : public Object {
public:
    const std::string& name() const { return _name; } // the last part of its path, unless it is given another
    void setName(std::string name) { _name = std::move(name); }
    std::string resourcePath; // "Items/Sword", "Items/Sword@Icon"
    std::string ToString() const override { return _name; }
    // Once, after its authored fields and those of all that was loaded with it have been read.
    virtual void OnLoaded() {}
    // It was loaded for later: what takes long may begin on another thread.
    virtual void Prepare() {}
private:
    std::string _name;
};

// What stands in, well visible, where an authored reference to an asset of this type leads nowhere.
//     static const StandIn missing(typeid(Texture), []() -> Object& { return Texture::Missing(); });
class StandIn {
public:
    StandIn(const std::type_info& type, Object& (*make)());
    static Object* For(const std::type_info& type); // none for most types
};

// A plain text: .txt and .json files.
class TextAsset : public Asset {
public:
    std::string text;
};

} // namespace Korvastel
