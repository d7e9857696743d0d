#include "engine/graphics/shapes.h"
#include "engine/math/random.h"

namespace Korvastel {

void BoxMesh::OnLoaded() {
    vertices.clear();
    normals.clear();
    parts.assign(1, {});
    MarkChanged();
    for (int face = 0; face < 6; ++face) {
        float side = face % 2 ? -1 : 1;
        Vector3 out = face / 2 == 0 ? Vector3(side, 0, 0) : face / 2 == 1 ? Vector3(0, side, 0) : Vector3(0, 0, side);
        Vector3 up = face / 2 == 1 ? Vector3(0, 0, 1) : Vector3(0, 1, 0), right = Cross(up, out);
        auto first = static_cast<uint32_t>(vertices.size());
        for (Vector2 corner : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)}) {
            vertices.push_back({center + Scale(out + right * (1 - corner.x * 2) + up * (corner.y * 2 - 1), size / 2), corner});
            normals.push_back(out);
        }
        parts[0].insert(parts[0].end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
}

// Each side is a grid whose outer lines go around the edges, up to the middle, where the next side takes over.
void RoundBoxMesh::OnLoaded() {
    vertices.clear();
    normals.clear();
    parts.assign(1, {});
    MarkChanged();
    float round = Clamp(radius, 0.0f, std::min({size.x, size.y, size.z}) / 2);
    Vector3 inner = size / 2 - Vector3(round, round, round);
    int half = Clamp(steps, 1, 32) + 1, lines = half * 2;
    auto tilt = [&](int line) { // 45 degrees at the edges, none on the flat part
        int fromFlat = line < half ? line - half + 1 : line - half;
        return std::tan(static_cast<float>(fromFlat) / static_cast<float>(half - 1) * Pi / 4);
    };
    for (int face = 0; face < 6; ++face) {
        float side = face % 2 ? -1 : 1;
        Vector3 out = face / 2 == 0 ? Vector3(side, 0, 0) : face / 2 == 1 ? Vector3(0, side, 0) : Vector3(0, 0, side);
        Vector3 up = face / 2 == 1 ? Vector3(0, 0, 1) : Vector3(0, 1, 0), right = Cross(out, up);
        auto first = static_cast<uint32_t>(vertices.size());
        for (int row = 0; row < lines; ++row)
            for (int column = 0; column < lines; ++column) {
                Vector3 way = (out + right * tilt(column) + up * tilt(row)).normalized();
                Vector3 corner = out + right * (column < half ? -1.0f : 1.0f) + up * (row < half ? -1.0f : 1.0f);
                Vector3 place = Scale(corner, inner) + way * round;
                Vector2 uv(Dot(place, right) / std::abs(Dot(size, right)) + 0.5f, Dot(place, up) / std::abs(Dot(size, up)) + 0.5f);
                vertices.push_back({center + place, uv, Lerp(front, back, place.z / size.z + 0.5f)});
                normals.push_back(way);
            }
        auto width = static_cast<uint32_t>(lines);
        for (uint32_t row = 0; row + 1 < width; ++row)
            for (uint32_t column = 0; column + 1 < width; ++column) {
                uint32_t n = first + row * width + column;
                parts[0].insert(parts[0].end(), {n, n + width, n + width + 1, n, n + width + 1, n + 1});
            }
    }
}

void TileFloorMesh::OnLoaded() {
    vertices.clear();
    normals.clear();
    parts.assign(1, {});
    MarkChanged();
    if (colors.empty()) return;
    Vector2 half(static_cast<float>(columns) / 2, static_cast<float>(rows) / 2);
    auto brightness = [&](Vector2 place) { // the middle stays even
        float outward = std::max(std::abs(place.x) / half.x, std::abs(place.y) / half.y);
        return 1 - (1 - edge) * std::pow(Clamp01((outward - 0.45f) / 0.55f), 1.6f);
    };
    RandomSeries chance(1);
    for (int row = 0; row < std::min(rows, 1000); ++row)
        for (int column = 0; column < std::min(columns, 1000); ++column) {
            Color color = colors[static_cast<size_t>(row + column) % colors.size()];
            float own = 1 + chance.Range(-unevenness, unevenness);
            auto first = static_cast<uint32_t>(vertices.size());
            for (Vector2 corner : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)}) {
                Vector2 place = Vector2(static_cast<float>(column), static_cast<float>(row)) + corner - half;
                float light = own * brightness(place);
                vertices.push_back({place, corner, Color(color.r * light, color.g * light, color.b * light, color.a)});
                normals.push_back({0, 0, -1});
            }
            parts[0].insert(parts[0].end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        }
}

void TurnedMesh::OnLoaded() {
    vertices.clear();
    normals.clear();
    skin.clear();
    bindPoses.clear();
    parts.assign(1, {});
    MarkChanged();
    int around = Clamp(sides, 3, 256);
    size_t count = outline.size();
    for (size_t i = 0; i < count; ++i) {
        Vector2 before = i > 0 ? outline[i] - outline[i - 1] : Vector2(), after = i + 1 < count ? outline[i + 1] - outline[i] : Vector2();
        Vector2 along = (before.normalized() + after.normalized()).normalized();
        float part = static_cast<float>(i) / static_cast<float>(std::max<size_t>(count - 1, 1));
        for (int side = 0; side <= around; ++side) {
            float turn = static_cast<float>(side) / static_cast<float>(around);
            float x = std::cos(turn * 2 * Pi), z = std::sin(turn * 2 * Pi);
            vertices.push_back({{x * outline[i].x, outline[i].y, z * outline[i].x}, {turn, part}});
            normals.push_back(Vector3(x * along.y, -along.x, z * along.y));
        }
    }
    auto row = static_cast<uint32_t>(around) + 1;
    for (uint32_t i = 0; i + 1 < count; ++i)
        for (uint32_t side = 0; side + 1 < row; ++side) {
            uint32_t n = i * row + side;
            parts[0].insert(parts[0].end(), {n, n + row, n + row + 1, n, n + row + 1, n + 1});
        }

    for (float height : joints) bindPoses.push_back(Matrix4::Placement({0, -height, 0}, {}, {1, 1, 1}));
    if (joints.empty()) return;
    for (auto& vertex : vertices) {
        float y = vertex.position.y;
        size_t above = 0;
        while (above < joints.size() && joints[above] <= y) ++above;
        size_t below = above > 0 ? above - 1 : 0;
        above = std::min(above, joints.size() - 1);
        float part = above > below ? (y - joints[below]) / (joints[above] - joints[below]) : 0;
        skin.push_back({{static_cast<uint8_t>(below), static_cast<uint8_t>(above)}, {1 - part, part}});
    }
}

void BallMesh::OnLoaded() {
    outline.clear();
    int rows = Clamp(sides / 2, 2, 128);
    for (int i = 0; i <= rows; ++i) {
        float angle = Pi * (static_cast<float>(i) / static_cast<float>(rows) - 0.5f);
        outline.push_back({std::max(std::cos(angle), 0.0f) * radius, std::sin(angle) * radius});
    }
    TurnedMesh::OnLoaded();
}

KORVASTEL_TYPE(BoxMesh, "Korvastel.Engine") {
    type.Field("size", &BoxMesh::size);
    type.Field("center", &BoxMesh::center);
}
KORVASTEL_TYPE(RoundBoxMesh, "Korvastel.Engine") {
    type.Field("size", &RoundBoxMesh::size);
    type.Field("center", &RoundBoxMesh::center);
    type.Field("radius", &RoundBoxMesh::radius);
    type.Field("steps", &RoundBoxMesh::steps);
    type.Field("front", &RoundBoxMesh::front);
    type.Field("back", &RoundBoxMesh::back);
}
KORVASTEL_TYPE(TileFloorMesh, "Korvastel.Engine") {
    type.Field("columns", &TileFloorMesh::columns);
    type.Field("rows", &TileFloorMesh::rows);
    type.Field("colors", &TileFloorMesh::colors);
    type.Field("edge", &TileFloorMesh::edge);
    type.Field("unevenness", &TileFloorMesh::unevenness);
}
KORVASTEL_TYPE(TurnedMesh, "Korvastel.Engine") {
    type.Field("outline", &TurnedMesh::outline);
    type.Field("sides", &TurnedMesh::sides);
    type.Field("joints", &TurnedMesh::joints);
}
KORVASTEL_TYPE(BallMesh, "Korvastel.Engine") { type.Field("radius", &BallMesh::radius); }

} // namespace Korvastel
