#pragma once
#include "engine/content/asset.h"
#include "framework/ui/widgets/shapes/polygon.h"

namespace Korvastel::CanvasUI::Polygon {

namespace Utils {

// A shape that several places share.
class UIPolygonMeshInfo : public Asset {
public:
    Points verticles;
    Triangles triangles;
    Vector2 originalBounds{100, 100};
    float leftSlicedBound = 0, rightSlicedBound = 0, topSlicedBound = 0, bottomSlicedBound = 0;
    std::vector<Vector2> customUV; // one a vertex
};

} // namespace Utils

class GUIMeshReferenceInfo : public Asset {
public:
    Utils::UIPolygonMeshInfo* meshInfo = nullptr;
};

} // namespace Korvastel::CanvasUI::Polygon
