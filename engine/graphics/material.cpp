#include "engine/graphics/material.h"

namespace Korvastel {

template<class T> static T* Find(std::vector<T>& list, std::string_view name) {
    auto at = std::find_if(list.begin(), list.end(), [&](const T& entry) { return entry.name == name; });
    return at == list.end() ? nullptr : &*at;
}
template<class T> static const T* Find(const std::vector<T>& list, std::string_view name) { return Find(const_cast<std::vector<T>&>(list), name); }
template<class T> static T& FindOrAdd(std::vector<T>& list, std::string_view name) {
    if (T* known = Find(list, name)) return *known;
    list.emplace_back().name = name;
    return list.back();
}

bool Material::HasColor(std::string_view name) const { return Find(colors, name); }
Color Material::GetColor(std::string_view name) const {
    auto* entry = Find(colors, name);
    return entry ? entry->color : Color::White();
}
void Material::SetColor(std::string_view name, const Color& color) { FindOrAdd(colors, name).color = color; }

bool Material::HasFloat(std::string_view name) const { return Find(floats, name); }
float Material::GetFloat(std::string_view name) const {
    auto* entry = Find(floats, name);
    return entry ? entry->value : 0;
}
void Material::SetFloat(std::string_view name, float value) { FindOrAdd(floats, name).value = value; }

Material::TextureSlot Material::GetTexture(std::string_view name) const {
    auto* entry = Find(textures, name);
    return entry ? TextureSlot{entry->texture.get(), entry->offset, entry->scale} : TextureSlot();
}
void Material::SetTexture(std::string_view name, const TextureSlot& texture) {
    auto& entry = FindOrAdd(textures, name);
    entry.texture = texture.texture;
    entry.offset = texture.offset;
    entry.scale = texture.scale;
}

std::shared_ptr<Material> Material::Copy() const {
    auto copy = Make<Material>();
    copy->setName(name());
    copy->shader = shader;
    copy->blend = blend;
    copy->inFront = inFront;
    copy->colors = colors;
    copy->floats = floats;
    copy->textures = textures;
    return copy;
}

Material& Material::Default() {
    static auto plain = Make<Material>();
    return *plain;
}

KORVASTEL_ENUM(Material::Blend, {"Alpha", Material::Blend::Alpha}, {"Additive", Material::Blend::Additive}, {"Opaque", Material::Blend::Opaque});
KORVASTEL_TYPE(Material::NamedColor, "Korvastel.Engine") {
    type.Field("name", &Material::NamedColor::name);
    type.Field("color", &Material::NamedColor::color);
}
KORVASTEL_TYPE(Material::NamedFloat, "Korvastel.Engine") {
    type.Field("name", &Material::NamedFloat::name);
    type.Field("value", &Material::NamedFloat::value);
}
KORVASTEL_TYPE(Material::NamedTexture, "Korvastel.Engine") {
    type.Field("name", &Material::NamedTexture::name);
    type.Field("texture", &Material::NamedTexture::texture);
    type.Field("offset", &Material::NamedTexture::offset);
    type.Field("scale", &Material::NamedTexture::scale);
}
KORVASTEL_TYPE(Material, "Korvastel.Engine") {
    type.Field("shader", &Material::shader);
    type.Field("blend", &Material::blend);
    type.Field("inFront", &Material::inFront);
    type.Field("colors", &Material::colors);
    type.Field("floats", &Material::floats);
    type.Field("textures", &Material::textures);
}

} // namespace Korvastel
