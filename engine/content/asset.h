#pragma once
#include "engine/types/type_builder.h"

namespace Korvastel {

// Something that lies in the content package. It is loaded once and stays, so fields may refer to it freely.
class Asset : public Object {
public:
    std::string name;         // the last part of its path
    std::string resourcePath; // "Items/Sword", "Items/Sword@Icon"
    std::string ToString() const override { return name; }
};

// A plain text: .txt and .json files.
class TextAsset : public Asset {
public:
    std::string text;
};

} // namespace Korvastel
