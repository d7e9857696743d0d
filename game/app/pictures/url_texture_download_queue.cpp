#include "game/app/pictures/url_texture_download_queue.h"
#include "engine/graphics/picture.h"
#include "engine/scene/guard.h"
#include "game/app/logging/debug_utils.h"

namespace Korvastel::KX::Pictures {

void UrlTextureDownloadQueue::RequestTexture(const std::string& url, const PictureCallback& callback) {
    if (url.empty()) {
        DebugUtils::LogFormat(DebugLevel::Error, "Can't download image with empty url");
        return callback(nullptr);
    }
    if (auto known = _cache.find(url); known != _cache.end()) return callback(std::shared_ptr(known->second));
    _requestQueue.push_back({url, callback});
    Update();
}

void UrlTextureDownloadQueue::Clear() {
    _cache.clear();
    _activeDownloads.clear();
    _requestQueue.clear();
}

void UrlTextureDownloadQueue::Update() {
    for (auto& request : _requestQueue) {
        if (std::ssize(_activeDownloads) >= maxParallelDownloads) return;
        if (std::find(_activeDownloads.begin(), _activeDownloads.end(), request.url) != _activeDownloads.end()) continue;
        _activeDownloads.push_back(request.url);
        HttpRequest::Get(request.url, [self = Ref(this), url = request.url](const HttpAnswer& answer) {
            if (!self) return;
            std::erase(self->_activeDownloads, url);
            self->HandleResult(url, answer.networkError.empty() ? Picture::Decode(answer.body) : nullptr);
            if (self) self->Update();
        });
    }
}

void UrlTextureDownloadQueue::HandleResult(const std::string& url, const std::shared_ptr<Texture>& texture) {
    _cache[url] = texture;
    auto waiting = std::stable_partition(_requestQueue.begin(), _requestQueue.end(), [&](auto& request) { return request.url != url; });
    std::vector<Request> finished(std::make_move_iterator(waiting), std::make_move_iterator(_requestQueue.end()));
    _requestQueue.erase(waiting, _requestQueue.end());
    for (auto& request : finished) Guard(nullptr, "picture", [&] { request.callback(texture); });
}

} // namespace Korvastel::KX::Pictures
