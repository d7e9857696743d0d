#include "game/app/pictures/picture_source.h"
#include "engine/app/process_state.h"
#include "framework/content/database/db_utils.h"
#include "framework/content/database/value_assets.h"
#include "game/app/pictures/url_texture_download_queue.h"

namespace Korvastel::KX::Pictures {

void DBPictureSource::GetPicture(const PictureCallback& callback) {
    auto* info = DB::DBUtils::Load<CanvasUI::TextureInfo>(item, key);
    callback(info && info->texture ? Korvastel::Share(*info->texture) : nullptr);
}

static std::shared_ptr<UrlTextureDownloadQueue> downloadQueue;
static const ProcessReset resetPictureSource([] { downloadQueue = nullptr; });

void UrlPictureSource::GetPicture(const PictureCallback& callback) {
    if (!downloadQueue) downloadQueue = Make<UrlTextureDownloadQueue>();
    downloadQueue->RequestTexture(url, callback);
}

} // namespace Korvastel::KX::Pictures
