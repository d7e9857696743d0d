#include "engine/graphics/shaders.h"

namespace Korvastel {

// Names with an underscore are a material's to set; the device sets the others.

const char* const VertexShader = R"(#version 300 es
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 textureCoordinate;
layout(location = 2) in vec4 vertexColor;
layout(location = 3) in vec3 vertexNormal;
uniform mat4 toClip;
uniform vec4 placement; // of the texture: scale, offset
out vec3 place;
out vec3 normal;
out vec2 uv;
out vec4 color;
void main() {
    place = position;
    normal = vertexNormal;
    uv = textureCoordinate * placement.xy + placement.zw;
    color = vertexColor;
    gl_Position = toClip * vec4(position, 1.0);
}
)";

const char* const FragmentStart = R"(#version 300 es
precision highp float;
in vec3 place;
in vec3 normal;
in vec2 uv;
in vec4 color;
out vec4 result;

uniform sampler2D _MainTex;
uniform vec4 _BaseColor;
uniform bool isDrawn; // _MainTex is what a camera drew: its colours are multiplied with alpha

vec4 Picture() {
    vec4 texel = texture(_MainTex, uv);
    if (isDrawn) texel.rgb /= max(texel.a, 0.001);
    return texel * color * _BaseColor;
}

uniform vec3 ambient;
uniform int lampCount;
uniform vec4 lampPlaces[8]; // with the range, which is 0 for a direction
uniform vec3 lampColors[8];

vec3 Light() {
    vec3 sum = ambient;
    vec3 up = normalize(normal);
    for (int i = 0; i < lampCount; ++i) {
        vec3 way = lampPlaces[i].xyz;
        float strength = 1.0;
        if (lampPlaces[i].w > 0.0) {
            way -= place;
            float part = min(length(way) / lampPlaces[i].w, 1.0);
            strength = (1.0 - part * part) * (1.0 - part * part);
        }
        sum += lampColors[i] * strength * max(dot(up, normalize(way)), 0.0);
    }
    return sum;
}
)";

const Shader MissingShader = {"Missing", R"(
void main() { result = vec4(1.0, 0.0, 1.0, 1.0); }
)"};

static const Shader shaders[] = {
    {"Unlit", R"(
void main() { result = Picture(); }
)"},
    {"Lit", R"(
void main() {
    vec4 picture = Picture();
    result = vec4(picture.rgb * Light(), picture.a);
}
)"},
    // Lit, and broken the more the higher _CrackLevel is, from 0 to 1.
    {"Cracked", R"(
uniform float _CrackLevel;

vec2 Corner(vec2 cell) {
    return fract(sin(vec2(dot(cell, vec2(127.1, 311.7)), dot(cell, vec2(269.5, 183.3)))) * 43758.5453);
}
// How far a point is from the border between the two cells next to it.
float FromCrack(vec2 point) {
    vec2 cell = floor(point);
    float nearest = 8.0;
    float second = 8.0;
    for (int y = -1; y <= 1; ++y) {
        for (int x = -1; x <= 1; ++x) {
            vec2 other = cell + vec2(x, y);
            float away = distance(point, other + Corner(other));
            second = min(second, max(nearest, away));
            nearest = min(nearest, away);
        }
    }
    return second - nearest;
}
void main() {
    vec4 picture = Picture();
    float level = clamp(_CrackLevel, 0.0, 1.0);
    float crack = (1.0 - smoothstep(0.0, 0.02 + 0.1 * level, FromCrack(uv * 4.0))) * smoothstep(0.0, 0.15, level);
    result = vec4(picture.rgb * Light() * (1.0 - 0.8 * crack), picture.a);
}
)"},
};
std::span<const Shader> BuiltInShaders() { return shaders; }

} // namespace Korvastel
