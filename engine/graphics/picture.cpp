#include "engine/graphics/picture.h"
#include "engine/app/log.h"
#include "engine/content/resources.h"
#include <png.h>
#include <turbojpeg.h>

namespace Korvastel {

// Rows go from the bottom up here and from the top down in files: both libraries turn them.

static std::shared_ptr<Texture> MakeTexture(int64_t width, int64_t height, std::string& reason) {
    if (width > 0 && height > 0 && width <= Texture::Largest && height <= Texture::Largest)
        return Make<Texture>(static_cast<int>(width), static_cast<int>(height));
    reason = Format("{0} x {1} pixels are too many", width, height);
    return nullptr;
}

static std::shared_ptr<Texture> DecodePng(std::string_view bytes, std::string& reason) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    std::shared_ptr<Texture> texture;
    if (png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) {
        image.format = PNG_FORMAT_RGBA;
        texture = MakeTexture(image.width, image.height, reason);
        if (texture && !png_image_finish_read(&image, nullptr, texture->Edit().data(), -static_cast<png_int_32>(PNG_IMAGE_ROW_STRIDE(image)), nullptr)) texture.reset();
    }
    if (!texture && reason.empty()) reason = image.message;
    png_image_free(&image);
    return texture;
}

static std::shared_ptr<Texture> DecodeJpeg(std::string_view bytes, std::string& reason) {
    struct Close {
        void operator()(void* decoder) const { tjDestroy(decoder); }
    };
    std::unique_ptr<void, Close> decoder(tjInitDecompress());
    auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
    int width = 0, height = 0, sampling = 0, colors = 0;
    std::shared_ptr<Texture> texture;
    if (tjDecompressHeader3(decoder.get(), data, bytes.size(), &width, &height, &sampling, &colors) == 0) {
        texture = MakeTexture(width, height, reason);
        auto* pixels = texture ? reinterpret_cast<unsigned char*>(texture->Edit().data()) : nullptr;
        if (texture && tjDecompress2(decoder.get(), data, bytes.size(), pixels, width, 0, height, TJPF_RGBA, TJFLAG_BOTTOMUP | TJFLAG_STOPONWARNING) != 0) texture.reset();
    }
    if (!texture && reason.empty()) reason = tjGetErrorStr2(decoder.get());
    return texture;
}

std::shared_ptr<Texture> Picture::Decode(std::string_view bytes, std::string* reason) {
    std::string why;
    std::shared_ptr<Texture> texture;
    if (bytes.starts_with("\x89PNG")) texture = DecodePng(bytes, why);
    else if (bytes.starts_with("\xFF\xD8")) texture = DecodeJpeg(bytes, why);
    else why = "it is neither PNG nor JPEG";
    if (reason) *reason = why;
    return texture;
}

std::string Picture::EncodePng(int width, int height, const std::vector<Color32>& pixels) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(width);
    image.height = static_cast<png_uint_32>(height);
    image.format = PNG_FORMAT_RGBA;
    auto write = [&](void* memory, png_alloc_size_t& size) {
        return png_image_write_to_memory(&image, memory, &size, 0, pixels.data(), -static_cast<png_int_32>(PNG_IMAGE_ROW_STRIDE(image)), nullptr);
    };
    std::string bytes;
    png_alloc_size_t size = 0;
    if (pixels.size() == static_cast<size_t>(width) * static_cast<size_t>(height) && write(nullptr, size)) {
        bytes.resize(size);
        if (!write(bytes.data(), size)) size = 0;
        bytes.resize(size);
    }
    return bytes;
}

static void Import(const std::string& file, const std::string& content, std::vector<ObjectPtr>& assets, Texture::Wrap wrap) {
    std::string reason;
    auto texture = Picture::Decode(content, &reason);
    if (!texture) {
        Log::Error("{0} is no picture that can be read: {1}. A loud pattern stands in.", file, reason);
        auto& missing = Texture::Missing();
        texture = Make<Texture>(missing.width(), missing.height());
        texture->Edit() = missing.pixels();
    }
    texture->wrap = wrap;
    texture->mipmaps = true;
    assets.push_back(texture);
    assets.push_back(Sprite::Covering(*texture));
}
static void ImportPicture(const std::string& file, const std::string& content, std::vector<ObjectPtr>& assets) { Import(file, content, assets, Texture::Wrap::Clamp); }
static void ImportRepeated(const std::string& file, const std::string& content, std::vector<ObjectPtr>& assets) { Import(file, content, assets, Texture::Wrap::Repeat); }
static const AssetImporter png(".png", &ImportPicture), jpg(".jpg", &ImportPicture);
static const AssetImporter repeatedPng(".repeat.png", &ImportRepeated), repeatedJpg(".repeat.jpg", &ImportRepeated);

} // namespace Korvastel
