#pragma once
#include "engine/net/http.h"
#include "game/app/pictures/picture_source.h"

namespace Korvastel::KX::Pictures {

// Fetches each picture once, some of them at a time, and keeps them. One that couldn't be fetched is not tried again until it is
// removed.
class UrlTextureDownloadQueue : public Object {
public:
    int32_t maxParallelDownloads = 10;

    void RequestTexture(const std::string& url, const PictureCallback& callback);
    bool RemoveTexture(const std::string& url) { return _cache.erase(url) > 0; }
    // Whoever waits is not called back any more. What is being fetched arrives all the same.
    void Clear();
private:
    struct Request {
        std::string url;
        PictureCallback callback;
    };
    void Update();
    void HandleResult(const std::string& url, const std::shared_ptr<Texture>& texture);
    std::vector<Request> _requestQueue;
    std::vector<std::string> _activeDownloads;
    std::unordered_map<std::string, std::shared_ptr<Texture>> _cache;
};

} // namespace Korvastel::KX::Pictures
