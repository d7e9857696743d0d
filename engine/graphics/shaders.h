#pragma once
#include <span>

namespace Korvastel {

struct Shader {
    const char* name;     // as materials call it
    const char* fragment; // with the function Shade, which gives the colour
};
std::span<const Shader> BuiltInShaders();
extern const Shader MissingShader; // stands in where a material names none of them
extern const char* const VertexShader;
extern const char* const FragmentStart; // of every fragment shader

} // namespace Korvastel
